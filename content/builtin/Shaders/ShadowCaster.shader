<!-- A camera's replacement shader. What is see-through casts no shadow. -->
<Shader>
    <Pass code="Shaders/Common, Shaders/ShadowCaster" replaces="Opaque" depthTest="Off"/>
</Shader>

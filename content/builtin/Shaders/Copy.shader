<Shader>
    <Pass code="Shaders/Common, Shaders/FullScreen" defines="COPY" cull="Off" depthTest="Off" depthWrite="Off"/>
</Shader>

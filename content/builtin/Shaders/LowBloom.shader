<!-- Bloom without the blur. -->
<Shader base="Shaders/Bloom">
    <Pass code="$code" defines="BRIGHT" depthTest="Off"/>
    <Pass code="$code" defines="COMPOSE" depthTest="Off"/>
</Shader>

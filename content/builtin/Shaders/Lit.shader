<!-- Softly lit, in the colours of its shapes. LitTexture also reads a texture, which costs more. -->
<Shader>
    <Properties _Color="#ffffff" _EmissionColor="#000000" _Cull="2"/>
    <Pass code="Shaders/Common, Shaders/Lit" cull="_Cull"/>
</Shader>

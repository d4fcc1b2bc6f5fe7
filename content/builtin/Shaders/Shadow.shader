<!-- For the projector of shadows: it darkens the ground where _ShadowTex is not transparent. -->
<Shader base="Shaders/Decal" queue="2400">
    <Properties _ShadowTex="" _Tint="#0b143260"/>
    <Pass defines="SHADOW"/>
</Shader>

<Shader keywords="DIM">
    <Properties _MainTex="" _Tint="#ffffff" _Cull="0" _Source="1"/>
    <Pass code="Shaders/Common, Tinted" cull="_Cull" source="_Source" depthWrite="On"/>
</Shader>

<!-- For a projector that throws a picture onto the ground. -->
<Shader queue="2450" renderType="Transparent">
    <Properties _MainTex="" _Tint="#ffffff"/>
    <Pass code="Shaders/Common, Shaders/Projected, Shaders/Decal"
          source="SrcAlpha" destination="OneMinusSrcAlpha" depthWrite="Off"/>
</Shader>

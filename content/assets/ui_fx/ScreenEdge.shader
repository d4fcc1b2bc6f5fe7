<Shader queue="3000" renderType="Transparent">
    <Properties _Color="#ffffff" _Pulse="0"/>
    <Pass code="Shaders/Common, ScreenEdge" source="SrcAlpha" destination="OneMinusSrcAlpha" cull="Off" depthWrite="Off"
          depthTest="Off"/>
</Shader>

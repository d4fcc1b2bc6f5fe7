<!-- See-through and without light. With the keyword CLIPPED it shows only inside _Area and _MinX to _MaxY. -->
<Shader queue="3000" renderType="Transparent" keywords="GRAY, CLIPPED">
    <Properties _MainTex="" _TintColor="#ffffff" _Scroll="0"
                _Area="-1e9 -1e9 1e9 1e9" _MinX="-1e9" _MinY="-1e9" _MaxX="1e9" _MaxY="1e9"/>
    <Pass code="Shaders/Common, Shaders/Unlit"
          source="SrcAlpha" destination="OneMinusSrcAlpha" cull="Off" depthWrite="Off"/>
</Shader>

<!-- For figures and the ball. The outline is left out while the figure is see-through. -->
<Shader keywords="AFT_CHARACTER_GROW, _ALPHATEST_ON">
    <Properties _MainTex="" _Color="#ffffff" _FlashColor="0" _EmissionColor="0"
                _GrowColor="#ffffff" _GrowPower="2" _GrowIntensity="1"
                _OutlineColor="#14101f" _OutlineWidth="1.8"
                _Cull="2" _SrcBlend="1" _DstBlend="0" _ZWrite="1"/>
    <Pass name="Body" code="Shaders/Common, Shaders/Toon"
          cull="_Cull" source="_SrcBlend" destination="_DstBlend" depthWrite="_ZWrite"/>
    <Pass name="Outline" code="Shaders/Common, Shaders/Toon" defines="OUTLINE" cull="Front" unless="_ALPHABLEND_ON"/>
</Shader>

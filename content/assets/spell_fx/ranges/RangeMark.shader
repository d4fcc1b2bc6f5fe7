<!-- Round, unless a keyword says otherwise. It is drawn after the shadows. -->
<Shader queue="2470" renderType="Transparent" keywords="FAN, STRIP">
    <Properties _Tint="#ffffff" _Filling="0.25" _RingRadius="0" _Direction32="0" _LeastDist="0"
                _W="1" _RealV="0" _ProgressMinV="0"/>
    <Pass code="Shaders/Common, Shaders/Projected, RangeMark"
          source="SrcAlpha" destination="OneMinusSrcAlpha" depthWrite="Off"/>
</Shader>

<!-- Lit, for what stands round a pitch. A shape whose colour has an alpha of 0 shines by itself, as a lamp does.

     The second pass draws the mesh once more, pressed flat along the sunlight: its shadow. That is opaque, in
     _ShadowColor, so it suits ground of one colour. It lies at the height _Floor, and between the two z of _Shores.
     The keyword NO_SHADOW leaves it out. -->
<Shader>
    <Properties _Color="#ffffff" _EmissionColor="#000000" _ShadowColor="#000000" _Floor="-0.02" _Shores="-1e9 1e9 0 0"/>
    <Pass name="Body" code="Shaders/Common, Shaders/Lit" defines="LAMPS"/>
    <Pass name="Shadow" code="Shaders/Common, Shaders/FlatShadow" unless="NO_SHADOW"/>
</Shader>

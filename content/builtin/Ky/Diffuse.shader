<!-- What models are drawn with in a match. -->
<Shader base="Shaders/Toon"/>

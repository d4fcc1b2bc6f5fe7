<Shader base="Shaders/Lit">
    <Properties _MainTex=""/>
    <Pass defines="TEXTURED"/>
</Shader>

<!-- Unlit, adding its light to what lies behind: for sparks and glows. -->
<Shader base="Shaders/Unlit">
    <Pass destination="One"/>
</Shader>

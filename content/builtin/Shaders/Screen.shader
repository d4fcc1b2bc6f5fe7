<!-- Unlit, in front of whatever was drawn before: for the controls of a screen. -->
<Shader base="Shaders/Unlit">
    <Pass defines="GLYPHS" depthTest="Off"/>
</Shader>

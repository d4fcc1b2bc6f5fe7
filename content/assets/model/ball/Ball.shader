<!-- Toon, after a ghost that ignores depth. The ball covers its ghost wherever it can be seen, so the ghost shows only
     through what stands in front, such as a hero who dribbles away from the camera. It is drawn after all of those. -->
<Shader queue="2450">
    <Properties _MainTex="" _Color="1.12 1.12 1.12" _FlashColor="0" _EmissionColor="0" _OutlineColor="#14101f" _OutlineWidth="2.4"/>
    <Pass code="Shaders/Common, BallGhost" source="SrcAlpha" destination="OneMinusSrcAlpha" depthTest="Off" depthWrite="Off"/>
    <Pass code="Shaders/Common, Shaders/Toon"/>
    <Pass code="Shaders/Common, Shaders/Toon" defines="OUTLINE" cull="Front"/>
</Shader>

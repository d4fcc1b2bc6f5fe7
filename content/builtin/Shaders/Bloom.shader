<Shader keywords="BloomView, HightSampling, Three, Five, SEVEN">
    <Values code="Shaders/Common, Shaders/FullScreen, Shaders/Bloom"/>
    <Properties _Bloom="" _ColorMix="#ffffff" _Parameter="1 0 0.75 1.25"/>
    <Pass code="$code" defines="BRIGHT" depthTest="Off"/>
    <Pass code="$code" defines="BLUR, ACROSS" depthTest="Off"/>
    <Pass code="$code" defines="BLUR" depthTest="Off"/>
    <Pass code="$code" defines="COMPOSE" depthTest="Off"/>
</Shader>

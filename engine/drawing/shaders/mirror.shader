// Still water, ice, polished floors: shows the picture that a mirror on the same object draws.
#shader Mirror
#queue 2460
#property _Color color 0.8 0.9 1 0.75
#property _ReflectionTex texture black
#pass blend=alpha depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _ReflectionTex;

void main()
{
    // The mirror's camera has the same lens, so that both pictures fit pixel by pixel.
    vec3 color = texture(_ReflectionTex, gl_FragCoord.xy * viewSize.zw).rgb * _Color.rgb * vColor.rgb;
    result = vec4(color, _Color.a * vColor.a);
}

// Somebody has been hit: the outline flares up for a moment. _RimWidth is how far it reaches in, from 0 to 1.
#shader Custom_shouji
#queue 2000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _RimColor color 1 1 1 1
#property _RimWidth float 0.5
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _RimColor;
uniform float _RimWidth;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    float flare = mix(0.3, 1.0, smoothstep(0.75 - _RimWidth, 0.9, outline()));
    result = vec4(mix(litBody(color.rgb, vec3(1.0), 0.35), _RimColor.rgb, flare * _RimColor.a), 1.0);
}

// Everybody who acts.
#shader Character
#shader Mav/PlayerShader
#shader Mav/MonsterShader
#shader Mav/MonsterShader_UVMask
#queue 2000
#outline
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _RimColor color 1 0.97 0.9 1
#property _RimWidth float 0.35
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _RimColor;
uniform float _RimWidth;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    result = vec4(litBody(color.rgb, _RimColor.rgb, _RimWidth), 1.0);
}

// Turns a body to stone, by _XiaoRong from 0 to 1. What stands highest turns last.
#shader Petrifaction
#queue 2000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _ShiHua_Tex texture gray
#property _XiaoRong float 1
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform sampler2D _ShiHua_Tex;
uniform float _XiaoRong;

// Laid on from three sides, because the body's own places in its texture know nothing of stone.
vec3 stone()
{
    vec3 share = abs(normalize(vNormal));
    share /= share.x + share.y + share.z;
    return texture(_ShiHua_Tex, vPosition.zy).rgb * share.x + texture(_ShiHua_Tex, vPosition.xz).rgb * share.y
        + texture(_ShiHua_Tex, vPosition.xy).rgb * share.z;
}

void main()
{
    vec3 color = (texture(_MainTex, vUv) * _Color * vColor).rgb;
    vec3 petrified = stone() * (0.85 + 0.7 * brightness(color));
    result = vec4(litBody(mix(color, petrified, clamp(_XiaoRong, 0.0, 1.0)), vec3(1.0), 0.2), 1.0);
}

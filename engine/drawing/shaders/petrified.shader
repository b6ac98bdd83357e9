// Turns a body to stone, by _XiaoRong from 0 to 1.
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

float grain(vec3 at)
{
    vec3 cell = floor(at);
    vec3 part = smoothstep(vec3(0.0), vec3(1.0), at - cell);
    float sum = 0.0;
    for (int i = 0; i < 8; i++)
    {
        vec3 corner = vec3(i & 1, (i >> 1) & 1, i >> 2);
        vec3 share = mix(1.0 - part, part, corner);
        sum += share.x * share.y * share.z * fract(sin(dot(cell + corner, vec3(12.99, 78.23, 37.72))) * 43758.55);
    }
    return sum;
}

// Laid on from three sides, because the body's own places in its texture know nothing of stone.
vec3 stone()
{
    vec3 share = abs(normalize(vNormal));
    share /= share.x + share.y + share.z;
    vec3 color = texture(_ShiHua_Tex, vPosition.zy).rgb * share.x + texture(_ShiHua_Tex, vPosition.xz).rgb * share.y
        + texture(_ShiHua_Tex, vPosition.xy).rgb * share.z;
    return color * (0.75 + 0.3 * grain(vPosition * 9.0) + 0.25 * grain(vPosition * 40.0));
}

void main()
{
    vec3 color = (texture(_MainTex, vUv) * _Color * vColor).rgb;
    vec3 petrified = stone() * (0.85 + 0.7 * brightness(color));
    result = vec4(litBody(mix(color, petrified, clamp(_XiaoRong, 0.0, 1.0)), vec3(1.0), 0.2), 1.0);
}

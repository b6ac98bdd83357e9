// What grows, and roofs: gives way where it hides the one whom the camera follows, and sways as far as its corners are transparent.
#shader Plant
#queue 2000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _RimColor color 1 0.97 0.9 1
#property _RimWidth float 0.12
#pass
#vertex
void main()
{
    plainSurface();
    float gust = eye.w * 1.3 + vPosition.x * 0.35 + vPosition.z * 0.27;
    vPosition.xz += (1.0 - aColor.a) * 0.35 * vec2(sin(gust) + 0.4 * sin(gust * 2.7), 0.6 * cos(gust * 0.8));
    gl_Position = viewProjection * vec4(vPosition, 1.0);
}
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _RimColor;
uniform float _RimWidth;

void main()
{
    makeWay();
    vec3 color = texture(_MainTex, vUv).rgb * _Color.rgb * vColor.rgb;
    result = vec4(litBody(color, _RimColor.rgb, _RimWidth), 1.0);
}

// Ground, walls, things: matt, and in the shadow of whatever stands in the sun.
#shader Lit
#shader receiveShadow
#queue 2000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _Tiling vector 1 1 0 0
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _Tiling;

void main()
{
    vec4 color = texture(_MainTex, vUv * _Tiling.xy + _Tiling.zw) * _Color * vColor;
    result = vec4(litSurface(color.rgb), 1.0);
}

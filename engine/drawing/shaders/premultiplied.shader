// Pictures whose colours hold their opacity already, as those that a camera has drawn over nothing.
#shader Unlit/Premultiplied Colored
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#pass blend=premultiplied cull=off depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    vec4 tint = _Color * vColor;
    result = texture(_MainTex, vUv) * vec4(tint.rgb * tint.a, tint.a);
}

// Leaves, nets, torn cloth: seen from both sides, with holes where the picture is transparent.
#shader Custom/2Side_Alpha_Cutout_Custom_shader
#queue 2400
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _Cutoff float 0.5
#pass cull=off
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform float _Cutoff;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    if (color.a < _Cutoff)
        discard;
    result = vec4(litSurface(color.rgb), color.a);
}

// Models in windows that stand for something the user does not have yet: lit as usual, without their colours.
#shader Transparent_Gray
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#pass blend=alpha
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    result = vec4(vec3(brightness(litBody(color.rgb, vec3(1.0), 0.35))), color.a);
}

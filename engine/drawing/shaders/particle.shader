// Light in the air: it only ever makes things brighter.
#shader Particle/Additive
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#pass blend=add cull=off depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    result = texture(_MainTex, vUv) * _Color * vColor;
}

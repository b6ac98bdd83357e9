// Light in the air: it only ever makes things brighter.
#shader Particles/Additive
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _isUiClip float 0
#property _MinX float 0
#property _MaxX float 0
#property _MinY float 0
#property _MaxY float 0
#pass blend=add cull=off depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    cutToPanel();
    result = texture(_MainTex, vUv) * _Color * vColor;
    result.a *= clearness();
}

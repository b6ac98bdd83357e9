// Smoke, rings and whatever else covers what is behind it.
#shader Particles/Alpha Blended
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _isUiClip float 0
#property _MinX float 0
#property _MaxX float 0
#property _MinY float 0
#property _MaxY float 0
#pass blend=alpha cull=off depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    cutToPanel();
    result = texture(_MainTex, vUv) * _Color * vColor;
    float clear = clearness();
    if (clear < 1.0)
        result.rgb = mix(toScreen(fogColor.rgb), result.rgb, clear);
}

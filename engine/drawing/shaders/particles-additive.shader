// Light in the air: it only ever makes things brighter.
// In windows it can be cut to a rectangle in the world.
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
uniform float _isUiClip;
uniform float _MinX;
uniform float _MaxX;
uniform float _MinY;
uniform float _MaxY;

void main()
{
    vec2 place = vPosition.xy;
    if (_isUiClip > 0.5 && (any(lessThan(place, vec2(_MinX, _MinY))) || any(greaterThan(place, vec2(_MaxX, _MaxY)))))
        discard;
    result = texture(_MainTex, vUv) * _Color * vColor;
}

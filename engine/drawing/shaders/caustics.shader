// Light that waves gather on the ground under water; a projector lays it over what stands between the two heights.
#shader Tosk/Water Shader/Caustics
#queue 2450
#property _Caustic texture black
#property _CausticColor color 1 1 1 1
#property _CausticsScale float 0.33
#property _CausticIntensity float 1
#property _CausticsIntensity float 1
#property _HeightCut float 0
#property _UnderwaterCut float 0
#pass blend=add depth=read
#fragment
uniform sampler2D _Caustic;
uniform vec4 _CausticColor;
uniform float _CausticsScale;
uniform float _CausticsIntensity;
uniform float _HeightCut;
uniform float _UnderwaterCut;
uniform mat4 _Projector;

void main()
{
    vec4 place = _Projector * vec4(vPosition, 1.0);
    if (any(greaterThan(abs(place.xyz), vec3(place.w))))
        discard;
    float under = smoothstep(0.0, 0.3, _HeightCut - vPosition.y) * smoothstep(0.0, 0.3, vPosition.y - _UnderwaterCut);
    vec3 light = texture(_Caustic, vPosition.xz * _CausticsScale).rgb * _CausticColor.rgb * _CausticsIntensity;
    result = vec4(light * under, clearness());
}

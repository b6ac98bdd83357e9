// Fog in a ball: FogParam says where it is, and how large. The thicker, the longer the way through it to what stands behind.
#shader Volume fog
#queue 2900
#property _Color color 0.75 0.85 0.9 1
#property _Density float 0.35
#property FogParam vector 0 0 0 1
#pass blend=alpha cull=front depth=off
#fragment
uniform vec4 _Color;
uniform float _Density;
uniform vec4 FogParam;

void main()
{
    vec3 way = normalize(vPosition - eye.xyz), middle = FogParam.xyz - eye.xyz;
    float nearest = dot(middle, way);
    float reach = sqrt(max(FogParam.w * FogParam.w - dot(middle, middle) + nearest * nearest, 0.0));
    // The note holds distances along the view, not along this ray.
    float behind = distanceBehind() / max(-(mat3(worldToCamera) * way).z, 0.05);
    float inside = max(min(nearest + reach, behind) - max(nearest - reach, 0.0), 0.0);
    result = vec4(toScreen(toLinear(_Color.rgb) * (skyLight.rgb + sunColor.rgb * 0.5)), (1.0 - exp(-inside * _Density)) * _Color.a);
}

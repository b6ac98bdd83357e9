// Fog in a ball: FogParam says where it is, and how large. It thins out from the middle, so that no edge shows, and covers more the
// longer the way through it is to what stands behind.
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
    // Along the way it is as thick as 1 - (distance to the middle / size)², summed up from where the fog or the eye begins.
    float from = max(-reach, -nearest), to = max(min(reach, behind - nearest), from);
    float inside = (reach * reach * (to - from) - (to * to * to - from * from * from) / 3.0) / (FogParam.w * FogParam.w);
    result = vec4(toScreen(toLinear(_Color.rgb) * (skyLight.rgb + sunColor.rgb * 0.5)), (1.0 - exp(-inside * _Density)) * _Color.a);
}

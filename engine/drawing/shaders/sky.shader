#shader Sky gradient
#queue 1000
#pass cull=off depth=off
#vertex
out vec3 vRay;

void main()
{
    gl_Position = vec4(aPosition, 1.0);
    vRay = mat3(cameraToWorld) * vec3(aPosition.xy * lens.xy, -1.0);
}
#fragment
in vec3 vRay;

void main()
{
    vec3 ray = normalize(vRay);
    float height = clamp(ray.y * 1.6, 0.0, 1.0);
    vec3 color = mix(skyHorizon.rgb, skyTop.rgb, pow(height, 0.7));
    float glow = pow(max(dot(ray, toSun.xyz), 0.0), 24.0);
    result = vec4(color + vec3(1.0, 0.9, 0.7) * glow * 0.35, 1.0);
}

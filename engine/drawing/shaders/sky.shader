// Two colours, the sun's glow, and clouds that drift.
#shader Sky gradient
#shader Sky clouds
#queue 1000
#pass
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
    color += vec3(1.0, 0.9, 0.7) * glow * 0.35;
    if (ray.y > 0.01 && air.x > 0.0 && style.z > 0.5)
    {
        vec2 place = ray.xz / (ray.y + 0.12) * 1.6 + eye.w * 0.01;
        vec2 towardsSun = place + toSun.xz * 0.25;
        float height = noise(place) * 0.55 + noise(place * 2.1) * 0.28 + noise(place * 4.3) * 0.17;
        // A cloud is dark where more of it lies towards the sun.
        float shade = smoothstep(0.4, 0.8, noise(towardsSun) * 0.55 + noise(towardsSun * 2.1) * 0.28 + 0.08);
        float cover = smoothstep(0.74 - 0.4 * air.x, 0.88 - 0.4 * air.x, height) * smoothstep(0.01, 0.16, ray.y);
        color = mix(color, mix(vec3(1.0, 0.99, 0.96), vec3(0.78, 0.84, 0.92), shade), cover * 0.9);
    }
    result = vec4(graded(color), 1.0);
}

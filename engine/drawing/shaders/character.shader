// Skin, cloth and metal of everybody who acts: soft shading, and a bright rim that sets them off from the ground.
#shader Character
#queue 2000
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _RimColor color 1 0.97 0.9 1
#property _RimWidth float 0.35
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform vec4 _RimColor;
uniform float _RimWidth;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    vec3 normal = normalize(vNormal);
    vec3 toEye = normalize(eye.xyz - vPosition);
    // Light wraps round the body and comes back from the ground, so that no side is dead and faces stay friendly.
    float sun = clamp(dot(normal, toSun.xyz) * 0.6 + 0.4, 0.0, 1.0);
    vec3 light = ambientLight(normalize(normal + vec3(0.0, 0.7, 0.0))) * 1.15 + sunColor.rgb * sun;
    float rim = pow(1.0 - max(dot(normal, toEye), 0.0), 3.0) * _RimWidth * (0.4 + 0.6 * max(normal.y, 0.0));
    result = vec4(toScreen(withFog(toLinear(color.rgb) * light + toLinear(_RimColor.rgb) * rim * 0.5)), 1.0);
}

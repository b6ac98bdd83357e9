// A picture of all that lies around: its left edge is behind, its middle ahead, its upper edge above.
#shader Sky picture
#queue 1000
#property _Color color 1 1 1 1
#property _MainTex texture white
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
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    vec3 ray = normalize(vRay);
    vec2 place = vec2(atan(ray.x, ray.z) * 0.15915494 + 0.5, asin(clamp(ray.y, -1.0, 1.0)) * 0.31830989 + 0.5);
    // The first mipmap: at the seam behind, neighbours lie a whole picture apart.
    result = vec4(textureLod(_MainTex, place, 0.0).rgb * _Color.rgb, 1.0);
}

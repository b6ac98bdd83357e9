// Triangles with their edges drawn. Each has corners of its own, whose texture places are (1, 0), (0, 1) and (0, 0).
#shader Wireframe
#queue 3000
#property _Color color 1 1 1 1
#pass blend=alpha cull=off depth=read
#fragment
uniform vec4 _Color;

void main()
{
    vec3 fromEdges = vec3(vUv, 1.0 - vUv.x - vUv.y);
    vec3 inside = smoothstep(vec3(0.0), fwidth(fromEdges) * 1.5, fromEdges);
    float line = 1.0 - min(inside.x, min(inside.y, inside.z));
    result = vColor * _Color * vec4(1.0, 1.0, 1.0, mix(0.25, 1.0, line));
}

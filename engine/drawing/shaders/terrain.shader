// The land of a map: grass in the colour of its corners, and on it earth, paving and rock, which meet along uneven edges.
// Corners say how much of each there is: earth in their opacity, paving and rock in their first texture place.
// It is drawn after the things that stand on it, which hide much of it.
#shader Terrain
#queue 2400
#property _MainTex texture gray
#property _Earth color 0.78 0.62 0.42 1
#property _Paving color 0.70 0.67 0.62 1
#property _Rock color 0.60 0.58 0.56 1
#pass
#fragment
uniform sampler2D _MainTex;   // patterns of grass, earth and paving, and in its opacity how high each point is
uniform vec4 _Earth;
uniform vec4 _Paving;
uniform vec4 _Rock;

float covers(float amount, float height) { return smoothstep(-0.13, 0.13, amount - 0.12 - 0.76 * height); }

void main()
{
    vec4 fine = texture(_MainTex, vPosition.xz * 0.25);
    float wide = texture(_MainTex, vPosition.zx * 0.031).a;
    float height = fine.a * 0.75 + wide * 0.25;

    vec3 color = vColor.rgb * (0.45 + fine.r) * (0.86 + 0.28 * wide);
    float earth = covers(vColor.a, height);
    // Grass hangs over the edge and shades it.
    color *= 1.0 - 0.35 * smoothstep(0.0, 0.5, vColor.a) * (1.0 - earth);
    color = mix(color, _Earth.rgb * (0.45 + fine.g) * (0.9 + 0.2 * wide), earth);
    color = mix(color, _Rock.rgb * (0.5 + fine.g) * (0.8 + 0.4 * wide), covers(vUv.y, fine.a));
    color = mix(color, _Paving.rgb * (0.4 + fine.b) * (0.9 + 0.2 * wide), covers(vUv.x, 1.0 - fine.b));
    result = vec4(litSurface(color), 1.0);
}

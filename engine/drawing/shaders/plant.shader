// What stands on a map. It sways as far as its corners are transparent. Trees and light roofs grow thin where they hide the one whom the
// camera follows, each as a whole: the first texture place is their middle on the ground, the second their radius (0 for what stays as it
// is) and the height of their top.
#shader Plant
#queue 2000
#property _Color color 1 1 1 1
#property _RimColor color 1 0.97 0.9 1
#property _RimWidth float 0.12
#pass
#vertex
// Whom the camera follows; w is 0 without anybody.
uniform vec4 _focus;

float shown(vec2 middle, float radius, float top)
{
    vec3 way = eye.xyz - _focus.xyz;
    float far = max(length(way.xz), 0.01);
    float along = clamp(dot(middle - _focus.xz, way.xz) / (far * far), 0.0, 1.0);
    float aside = distance(middle, _focus.xz + way.xz * along);
    // The view rises towards the eye and is lowest on the side of the one who is followed.
    float above = _focus.y + way.y * max(along - radius / far, 0.0) - top;
    float free = max(smoothstep(radius * 0.8, radius + 0.7, aside), smoothstep(-0.3, 0.6, above));
    // So near to the eye it would fill a corner of the picture.
    float away = distance(eye.xyz, vec3(middle, top - radius).xzy) - radius;
    float near = length(way);
    float whole = mix(0.15, 1.0, free) * smoothstep(0.3 * near, 0.55 * near, away);
    // What reaches no higher than his hips hides nobody: a well keeps its stones, a tree its foot. And a house opens only around him: without
    // its roof one would see a bare floor.
    vec3 sight = _focus.xyz + way * clamp(dot(vPosition - _focus.xyz, way) / (near * near), 0.0, 1.0);
    float beside = distance(vPosition, sight) * near / max(distance(eye.xyz, sight), 0.01);
    float kept = max(1.0 - smoothstep(-0.3, 0.5, vPosition.y - _focus.y), 0.7 * smoothstep(1.0, 3.5, beside) * smoothstep(2.0, 2.6, radius));
    // The eye may even stand within it.
    return max(whole, kept * smoothstep(0.0, 0.2 * near, away));
}

void main()
{
    plainSurface();
    vUv2.x = aUv2.x > 0.0 && _focus.w > 0.5 ? shown(aUv, aUv2.x, aUv2.y) : 1.0;
    float gust = eye.w * 1.3 + vPosition.x * 0.35 + vPosition.z * 0.27;
    vPosition.xz += (1.0 - aColor.a) * 0.35 * vec2(sin(gust) + 0.4 * sin(gust * 2.7), 0.6 * cos(gust * 0.8));
    gl_Position = viewProjection * vec4(vPosition, 1.0);
}
#fragment
uniform vec4 _Color;
uniform vec4 _RimColor;
uniform float _RimWidth;

void main()
{
    if (vUv2.x < fract(dot(floor(gl_FragCoord.xy), vec2(0.7548777, 0.5698403))))
        discard;
    result = vec4(litBody(_Color.rgb * vColor.rgb, _RimColor.rgb, _RimWidth), 1.0);
}

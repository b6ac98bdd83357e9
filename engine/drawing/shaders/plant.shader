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

// How much of the whole thing shows; of what is kept in any case; and of a roof away from him.
vec3 shown(vec2 middle, float radius, float top)
{
    vec3 way = eye.xyz - _focus.xyz;
    float far = max(length(way.xz), 0.01);
    float along = clamp(dot(middle - _focus.xz, way.xz) / (far * far), 0.0, 1.0);
    float aside = distance(middle, _focus.xz + way.xz * along);
    // The view rises towards the eye and is lowest on the side of the one who is followed.
    float above = _focus.y + way.y * max(along - radius / far, 0.0) - top;
    float free = max(smoothstep(radius * 0.8, radius + 0.7, aside), smoothstep(-0.3, 0.6, above));
    // So near to the eye it would fill a corner of the picture, and the eye may even stand within it.
    float away = distance(eye.xyz, vec3(middle, top - radius).xzy) - radius;
    float near = length(way);
    return vec3(mix(0.15, 1.0, free) * smoothstep(0.3 * near, 0.55 * near, away), smoothstep(0.2 * near, 0.45 * near, away), 0.7 * smoothstep(2.0, 2.6, radius));
}

void main()
{
    plainSurface();
    vec3 parts = aUv2.x > 0.0 && _focus.w > 0.5 ? shown(aUv, aUv2.x, aUv2.y) : vec3(1.0);
    vUv2.x = parts.x;
    vUv = parts.yz;
    float gust = eye.w * 1.3 + vPosition.x * 0.35 + vPosition.z * 0.27;
    vPosition.xz += (1.0 - aColor.a) * 0.35 * vec2(sin(gust) + 0.4 * sin(gust * 2.7), 0.6 * cos(gust * 0.8));
    gl_Position = viewProjection * vec4(vPosition, 1.0);
}
#fragment
uniform vec4 _Color;
uniform vec4 _RimColor;
uniform float _RimWidth;
uniform vec4 _focus;

// What reaches no higher than his hips hides nobody, nor does what lies behind him: a well keeps its stones, a tree its foot. And a house opens
// only around him: without its roof one would see a bare floor.
float kept()
{
    vec3 way = eye.xyz - _focus.xyz;
    vec3 place = vPosition - _focus.xyz;
    float along = dot(place, way) / dot(way, way);
    float beside = distance(place, way * along) / max(1.0 - along, 0.01);
    float before = dot(place.xz, normalize(way.xz));
    float harmless = 1.0 - min(smoothstep(-0.3, 0.5, place.y), smoothstep(0.0, 0.8, before));
    return vUv.x * max(harmless, vUv.y * smoothstep(1.0, 3.5, beside));
}

void main()
{
    float part = vUv2.x < 1.0 ? max(vUv2.x, kept()) : 1.0;
    if (part < fract(dot(floor(gl_FragCoord.xy), vec2(0.7548777, 0.5698403))))
        discard;
    result = vec4(litBody(_Color.rgb * vColor.rgb, _RimColor.rgb, _RimWidth), 1.0);
}

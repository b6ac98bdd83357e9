// Shallow to deep by the corners' opacity, which whoever makes the mesh sets from the ground below: 0 at the shore.
#shader Water
#queue 2460
#property _Shallow color 0.48 0.86 0.80 1
#property _Deep color 0.09 0.40 0.55 1
#property _Reflects float 0
#property _ReflectionTex texture black
#pass blend=alpha depth=read
#fragment
uniform vec4 _Shallow;
uniform vec4 _Deep;
uniform float _Reflects;
uniform sampler2D _ReflectionTex;

void main()
{
    float time = eye.w;
    vec2 place = vPosition.xz;
    vec2 slope = vec2(0.0);
    int waves = style.z > 0.5 ? 5 : 2;
    for (int i = 0; i < waves; i++)
    {
        float turn = float(i) * 1.9 + 0.4, length = 1.1 + float(i) * 0.9;
        vec2 way = vec2(cos(turn), sin(turn));
        slope += way * cos(dot(place, way) * length + time * (0.9 + float(i) * 0.3) + sin(dot(place, way.yx) * 0.7)) * 0.05;
    }
    vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y));
    vec3 toEye = normalize(eye.xyz - vPosition);
    vec3 back = reflect(-toEye, normal);
    float depth = vColor.a;
    vec3 water = mix(toLinear(_Shallow.rgb), toLinear(_Deep.rgb), smoothstep(0.1, 0.8, depth)) * (skyLight.rgb + sunColor.rgb * 0.6 * cloudPassing(vPosition));
    vec3 around = toLinear(mix(skyHorizon.rgb, skyTop.rgb, clamp(back.y * 1.4, 0.0, 1.0)));
    // With a mirror on the object the water shows what really stands round it.
    if (_Reflects > 0.0)
        around = mix(around, toLinear(texture(_ReflectionTex, gl_FragCoord.xy * viewSize.zw + slope * 0.15).rgb), _Reflects);
    float mirror = 0.04 + 0.96 * pow(1.0 - max(dot(toEye, normal), 0.0), 4.0);
    vec3 color = mix(water, around, mirror) + sunColor.rgb * smoothstep(0.985, 0.998, dot(back, toSun.xyz)) * 1.2;
    float edge = depth + sin(place.x * 3.0 + time) * 0.015 + sin(place.y * 4.0 - time * 1.3) * 0.015;
    float foam = smoothstep(0.11, 0.06, edge) + smoothstep(0.02, 0.0, abs(edge - 0.2 - 0.04 * sin(time * 0.8))) * 0.5;
    color = mix(color, vec3(0.9), clamp(foam, 0.0, 1.0) * 0.8);
    float cover = smoothstep(0.0, 0.04, depth) * mix(0.45, 0.9, smoothstep(0.0, 0.9, depth)) + foam * 0.3;
    result = vec4(toScreen(withFog(color)), clamp(cover, 0.0, 1.0));
}

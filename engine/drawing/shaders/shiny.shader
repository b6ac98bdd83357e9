// Metal that shows its surroundings, as the nearest probe has seen them.
#shader Shiny
#queue 2000
#outline
#property _Color color 1 1 1 1
#property _MainTex texture white
#property _Shine float 0.5
#pass
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;
uniform float _Shine;
uniform sampler2D _Probe;

// Six pictures lie side by side: front, right, back; left, up, down.
vec3 surroundings(vec3 way)
{
    vec3 size = abs(way);
    vec2 cell, place;
    if (size.z >= size.x && size.z >= size.y)
    {
        cell = vec2(way.z > 0.0 ? 0.0 : 2.0, 0.0);
        place = vec2(way.x * sign(way.z), way.y) / size.z;
    }
    else if (size.x >= size.y)
    {
        cell = way.x > 0.0 ? vec2(1.0, 0.0) : vec2(0.0, 1.0);
        place = vec2(-way.z * sign(way.x), way.y) / size.x;
    }
    else
    {
        cell = vec2(way.y > 0.0 ? 1.0 : 2.0, 1.0);
        place = vec2(way.x, -way.z * sign(way.y)) / size.y;
    }
    // Not over the edge into the next picture.
    return texture(_Probe, (cell + clamp(place * 0.5 + 0.5, 0.01, 0.99)) / vec2(3.0, 2.0)).rgb;
}

void main()
{
    vec3 color = (texture(_MainTex, vUv) * _Color * vColor).rgb;
    vec3 seen = surroundings(reflect(normalize(vPosition - eye.xyz), normalize(vNormal)));
    result = vec4(mix(litBody(color, vec3(1.0), 0.35), seen * mix(vec3(1.0), color, 0.5), _Shine), 1.0);
}

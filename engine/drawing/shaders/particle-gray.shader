// The same for their particles.
#shader Particle_Gray
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#pass blend=alpha cull=off depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    result = vec4(vec3(brightness(color.rgb)), color.a);
}

// See-through bodies. The first pass only notes how near they are, so that no arm shines through a chest.
#shader Mav/MonsterShaderTransBOSS
#shader Custom/mesh/Custom_zuoqi_mesh_Hide
#queue 3000
#property _Color color 1 1 1 0.4
#property _MainTex texture white
#pass blend=add
#fragment
void main()
{
    result = vec4(0.0);
}
#pass blend=alpha depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    vec4 color = texture(_MainTex, vUv) * _Color * vColor;
    result = vec4(litBody(color.rgb, vec3(1.0), 1.0), min(color.a * (1.0 + outline()), 1.0));
}

#shader Copy
#property _MainTex texture white
#pass cull=off depth=off
#vertex
void main()
{
    gl_Position = vec4(aPosition, 1.0);
    vUv = aUv;
}
#fragment
uniform sampler2D _MainTex;

void main()
{
    result = texture(_MainTex, vUv);
}

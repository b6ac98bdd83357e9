#shader Copy
#property _MainTex texture white
#pass
#fragment
uniform sampler2D _MainTex;

void main()
{
    result = texture(_MainTex, vUv);
}

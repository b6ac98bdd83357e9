// Flat pictures in the world, such as maps, that nobody sees from behind.
#shader ty/TransparentCullBack
#queue 3000
#property _Color color 1 1 1 1
#property _MainTex texture white
#pass blend=alpha depth=read
#fragment
uniform vec4 _Color;
uniform sampler2D _MainTex;

void main()
{
    result = texture(_MainTex, vUv) * _Color * vColor;
}

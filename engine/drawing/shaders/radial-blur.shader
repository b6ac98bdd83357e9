// A rush forward: pass 0 smears the picture away from its middle, pass 1 mixes that in, more towards the edges.
#shader RadialBlurShader
#property _MainTex texture white
#property _BlurTex texture black
#property _SampleDist float 0.17
#property _SampleStrength float 2.09
#pass
#fragment
uniform sampler2D _MainTex;
uniform float _SampleDist;

void main()
{
    vec2 inwards = 0.5 - vUv;
    vec4 sum = vec4(0.0);
    for (int i = 0; i < 12; i++)
        sum += texture(_MainTex, vUv + inwards * _SampleDist * (float(i) / 11.0));
    result = sum / 12.0;
}
#pass
#fragment
uniform sampler2D _MainTex;
uniform sampler2D _BlurTex;
uniform float _SampleStrength;

void main()
{
    float far = clamp(length(vUv - 0.5) * _SampleStrength, 0.0, 1.0);
    result = mix(texture(_MainTex, vUv), texture(_BlurTex, vUv), far);
}

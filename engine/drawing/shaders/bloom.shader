// Bright parts shine over their edges: pass 0 keeps them, pass 1 blurs them along _offsets (in pixels), pass 2 lays them on top.
#shader BloomEffect
#property _MainTex texture white
#property _BlurTex texture black
#property _colorThreshold color 0.5 0.5 0.5 1
#property _softKnee float 0
#property _clamp float 1
#property _offsets vector 0 1 0 0
#property _bloomColor color 1 1 1 1
#property _bloomFactor float 0.5
#pass
#fragment
uniform sampler2D _MainTex;
uniform vec4 _colorThreshold;
uniform float _softKnee;
uniform float _clamp;

void main()
{
    vec3 above = min(texture(_MainTex, vUv).rgb, vec3(_clamp)) - _colorThreshold.rgb;
    // Those just below the threshold shine a little, too.
    vec3 knee = _colorThreshold.rgb * _softKnee + 1e-4;
    vec3 soft = clamp(above + knee, vec3(0.0), 2.0 * knee);
    result = vec4(max(above, soft * soft / (4.0 * knee)) * step(vec3(0.0), above + knee), 1.0);
}
#pass
#fragment
uniform sampler2D _MainTex;
uniform vec4 _offsets;

void main()
{
    const float share[5] = float[](0.2042, 0.1802, 0.1238, 0.0663, 0.0276);
    vec3 sum = texture(_MainTex, vUv).rgb * share[0];
    for (int i = 1; i < 5; i++)
    {
        // Half a pixel off, each look takes two pixels.
        vec2 away = _offsets.xy * viewSize.zw * (float(i) * 2.0 - 0.5);
        sum += (texture(_MainTex, vUv + away).rgb + texture(_MainTex, vUv - away).rgb) * share[i];
    }
    result = vec4(sum, 1.0);
}
#pass
#fragment
uniform sampler2D _MainTex;
uniform sampler2D _BlurTex;
uniform vec4 _bloomColor;
uniform float _bloomFactor;

void main()
{
    vec4 color = texture(_MainTex, vUv);
    result = vec4(color.rgb + texture(_BlurTex, vUv).rgb * _bloomColor.rgb * _bloomFactor, color.a);
}

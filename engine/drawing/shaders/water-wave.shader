// A ring that runs out from _startPos, as from a stone in water; _curWaveDis is how far it has come, in heights of the picture.
#shader WaterWave Effect
#property _MainTex texture white
#property _timeFactor float 3
#property _totalFactor float 1
#property _waveWidth float 0.15
#property _curWaveDis float 0
#property _startPos vector 0.5 0.5 0 0
#pass
#fragment
uniform sampler2D _MainTex;
uniform float _timeFactor;
uniform float _totalFactor;
uniform float _waveWidth;
uniform float _curWaveDis;
uniform vec4 _startPos;

void main()
{
    vec2 away = (vUv - _startPos.xy) * vec2(viewSize.x * viewSize.w, 1.0);
    float distance = length(away);
    // From -1 at the inner to 1 at the outer edge of the ring.
    float place = (distance - _curWaveDis) / max(_waveWidth, 0.001);
    float height = sin(place * 3.14159 * _timeFactor * 0.5) * max(1.0 - place * place, 0.0);
    // It gets weaker on its way.
    float strength = 0.025 * _totalFactor / (1.0 + _curWaveDis * 2.0);
    vec2 offset = away / max(distance, 0.001) * height * strength;
    result = texture(_MainTex, vUv + offset);
}

// The line round characters: their inner side, a little larger, shows behind them.
#shader Outline
#queue 2000
#pass cull=front
#vertex
void main()
{
    plainSurface();
    vec2 way = (viewProjection * vec4(vNormal, 0.0)).xy * viewSize.xy;
    // Thinner on those who are far away, or they would be nothing but lines.
    float pixels = clamp(viewSize.y * 0.03 / max(gl_Position.w, 0.1), 0.6, 1.7);
    gl_Position.xy += normalize(way + vec2(1e-5)) * viewSize.zw * 2.0 * pixels * gl_Position.w;
    // A little behind the skin: where two sides meet, dots would come through it and glitter.
    vec4 behind = viewProjection * vec4(vPosition + normalize(vPosition - eye.xyz) * 0.025, 1.0);
    gl_Position.z = behind.z / behind.w * gl_Position.w;
}
#fragment
void main()
{
    result = vec4(toScreen(withFog(toLinear(vColor.rgb) * 0.06)), 1.0);
}

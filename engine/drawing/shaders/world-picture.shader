// Brings the finished world into the frame, with the distance of each point.
#shader World picture
#property _MainTex texture white
// Softens stairs along edges: mixes each pixel with its neighbours along the edge, never across it.
#pass
#fragment
uniform sampler2D _MainTex;

vec3 near(vec2 pixels) { return texture(_MainTex, vUv + pixels * viewSize.zw).rgb; }

void main()
{
    vec4 color = texture(_MainTex, vUv);
    vec2 slope = vec2(brightness(near(vec2(1, 0))) - brightness(near(vec2(-1, 0))), brightness(near(vec2(0, 1))) - brightness(near(vec2(0, -1))));
    float steep = length(slope);
    if (steep > 0.05)
    {
        vec2 along = vec2(-slope.y, slope.x) / steep;
        vec3 soft = (color.rgb + near(along * 0.6) + near(along * -0.6) + near(along * 1.5) + near(along * -1.5)) / 5.0;
        color.rgb = mix(color.rgb, soft, smoothstep(0.05, 0.2, steep));
    }
    result = color;
    gl_FragDepth = texture(_CameraDepthTexture, vUv).r;
}
// As it is.
#pass
#fragment
uniform sampler2D _MainTex;

void main()
{
    result = texture(_MainTex, vUv);
    gl_FragDepth = texture(_CameraDepthTexture, vUv).r;
}

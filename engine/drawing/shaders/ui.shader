// Widgets. A colour of exactly (0, 1, 1) shows the picture in grey; _Hue, _Saturation and _Bright shift it. _showRadius cuts it:
// to a circle about _showCenter (x 1) or a rectangle with round corners (x 2); z is the radius in heights of the picture.
#shader Ui
#queue 3000
#property _MainTex texture white
#property _ClipRegion vector 0 0 0 0
#property _ClipSoftness vector 1 1 0 0
#property _Hue float 0
#property _Saturation float 1
#property _Bright float 1
#property _showRadius vector 0 0 0 0
#property _showCenter vector 0 0 0 0
#pass blend=alpha cull=off depth=read
#vertex
out vec2 vPanel;

void main()
{
    plainSurface();
    vPanel = aPosition.xy;
    // A flat view is an interface, where the order of drawing alone decides. In the world, things hide what is behind them.
    if (viewProjection[0][3] == 0.0 && viewProjection[1][3] == 0.0 && viewProjection[2][3] == 0.0)
        gl_Position.z = -gl_Position.w;
    // What lies flat on the ground, such as round shadows and rings, counts as a little nearer, or slopes would hide half of it.
    else if (abs(vNormal.y) > 0.9 * length(vNormal))
    {
        vec4 nearer = viewProjection * vec4(vPosition + normalize(eye.xyz - vPosition) * 0.25, 1.0);
        gl_Position.z = nearer.z / nearer.w * gl_Position.w;
    }
}
#fragment
in vec2 vPanel;
uniform sampler2D _MainTex;
uniform vec4 _ClipRegion;
uniform vec4 _ClipSoftness;
uniform float _Hue;
uniform float _Saturation;
uniform float _Bright;
uniform vec4 _showRadius;
uniform vec4 _showCenter;

float insideShape()
{
    // Width by height as it stands on the screen: circles stay round whatever the picture is stretched to.
    vec2 perPixel = vec2(length(vec2(dFdx(vUv.x), dFdy(vUv.x))), length(vec2(dFdx(vUv.y), dFdy(vUv.y))));
    vec2 size = vec2(perPixel.y / max(perPixel.x, 1e-6), 1.0);
    float outside = _showRadius.x < 1.5
        ? length((vUv - _showCenter.xy) * size) - _showRadius.z
        : length(max(abs((vUv - 0.5) * size) - size * 0.5 + _showRadius.z, 0.0)) - _showRadius.z;
    return clamp(0.5 - outside / max(fwidth(outside), 1e-5), 0.0, 1.0);
}

// Sliced sprites may be squeezed in one direction alone. The other one says how fine the picture must be, or it would blur.
vec4 picture()
{
    vec2 texels = vec2(textureSize(_MainTex, 0));
    float finer = min(length(dFdx(vUv) * texels), length(dFdy(vUv) * texels));
    return textureLod(_MainTex, vUv, log2(max(finer, 1.0)));
}

void main()
{
    vec4 color = picture();
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    if (vColor.r < 0.002 && vColor.g > 0.998 && vColor.b > 0.998)
        color = vec4(vec3(light), color.a * vColor.a);
    else
        color *= vColor;
    if (_Hue != 0.0)
    {
        float angle = radians(_Hue);
        vec3 axis = vec3(0.57735);
        color.rgb = color.rgb * cos(angle) + cross(axis, color.rgb) * sin(angle) + axis * dot(axis, color.rgb) * (1.0 - cos(angle));
    }
    color.rgb = mix(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.rgb, _Saturation) * _Bright;
    if (_showRadius.x > 0.0)
        color.a *= insideShape();
    if (_ClipRegion.z > 0.0)
    {
        vec2 inside = (_ClipRegion.zw - abs(vPanel - _ClipRegion.xy)) / _ClipSoftness.xy;
        color.a *= clamp(min(inside.x, inside.y), 0.0, 1.0);
    }
    result = color;
}

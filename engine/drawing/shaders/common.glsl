// What every stage of every shader sees: the camera and the air, the thing that is drawn, and how a plain surface looks.

layout(std140) uniform View
{
    mat4 viewProjection;
    mat4 worldToCamera;
    mat4 cameraToWorld;
    vec4 eye;            // w: seconds
    vec4 toSun;
    vec4 sunColor;       // lights are linear
    vec4 skyLight;
    vec4 equatorLight;
    vec4 groundLight;
    vec4 fogColor;
    vec4 fog;            // mode, start, end, density
    vec4 viewSize;       // pixels, and one by them
    vec4 skyTop;
    vec4 skyHorizon;
    vec4 lens;           // half width and height at distance 1, near, far
    vec4 style;          // how far colours are worked up, softness of shadows, level of quality, darker corners
    vec4 air;            // clouds
};

layout(std140) uniform Thing
{
    mat4 world;
    vec4 lightmapPlace;  // all zero: no lightmap
};

uniform float _showShadow;
uniform float _shadowDark;
uniform sampler2D _shadowTex;
uniform mat4 shadowMatrix;

vec3 toLinear(vec3 color) { return color * (color * (color * 0.305306011 + 0.682171111) + 0.012522878); }

// More strength in the colours, warm light, cool shade, and corners that lead the eye to the middle.
vec3 graded(vec3 color)
{
    color = clamp(color, 0.0, 1.0);
    float light = dot(color, vec3(0.299, 0.587, 0.114));
    vec3 rich = clamp(mix(vec3(light), color, 1.1), 0.0, 1.0);
    rich = mix(rich, rich * rich * (3.0 - 2.0 * rich), 0.3);
    rich *= mix(vec3(0.93, 0.98, 1.06), vec3(1.05, 1.01, 0.94), smoothstep(0.15, 0.75, light));
#ifndef VERTEX
    float away = length(gl_FragCoord.xy * viewSize.zw - 0.5) * 1.25;
    rich *= 1.0 - 0.25 * style.w * away * away * away;
#endif
    return mix(color, rich, style.x);
}

vec3 toScreen(vec3 color) { return graded(1.055 * pow(max(color, vec3(0.0)), vec3(0.416666667)) - 0.055); }

float dice(vec2 cell) { return fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.55); }

// Smooth hills and hollows between 0 and 1.
float noise(vec2 place)
{
    vec2 cell = floor(place), part = place - cell;
    part = part * part * (3.0 - 2.0 * part);
    return mix(mix(dice(cell), dice(cell + vec2(1, 0)), part.x), mix(dice(cell + vec2(0, 1)), dice(cell + vec2(1, 1)), part.x), part.y);
}

#ifdef VERTEX

layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec2 aUv2;
layout(location = 4) in vec4 aColor;

out vec3 vPosition;
centroid out vec3 vNormal;
out vec2 vUv;
out vec2 vUv2;
out vec4 vColor;

#ifdef SKINNED

layout(location = 5) in uvec4 aBones;
layout(location = 6) in vec4 aWeights;
layout(std140) uniform Bones { vec4 bones[768]; };

mat4x3 skin()
{
    vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
    for (int i = 0; i < 4; i++)
    {
        int at = int(aBones[i]) * 3;
        x += bones[at] * aWeights[i];
        y += bones[at + 1] * aWeights[i];
        z += bones[at + 2] * aWeights[i];
    }
    return transpose(mat3x4(x, y, z));
}

vec3 worldPoint(vec3 point) { return skin() * vec4(point, 1.0); }
vec3 worldDirection(vec3 direction) { return skin() * vec4(direction, 0.0); }

#else

vec3 worldPoint(vec3 point) { return (world * vec4(point, 1.0)).xyz; }

// The inverse transpose without the division: right for uneven scales too.
vec3 worldDirection(vec3 direction)
{
    mat3 m = mat3(world);
    return mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1])) * direction * sign(dot(cross(m[0], m[1]), m[2]));
}

#endif

void plainSurface()
{
    vPosition = worldPoint(aPosition);
    vNormal = worldDirection(aNormal);
    vUv = aUv;
    vUv2 = aUv2;
    vColor = aColor;
    gl_Position = viewProjection * vec4(vPosition, 1.0);
}

#else

in vec3 vPosition;
// Not beyond the surface's edge, where smoothing also looks: outlines would glitter.
centroid in vec3 vNormal;
in vec2 vUv;
in vec2 vUv2;
in vec4 vColor;

out vec4 result;

uniform sampler2D _Lightmap;

// How much sunlight passes the thing that throws the shadow: soft at the edges, fading out at the border of its picture.
float sunPassing(vec3 from)
{
    if (_showShadow < 0.5 || style.y < 0.5)
        return 1.0;
    vec3 place = (shadowMatrix * vec4(from, 1.0)).xyz;
    vec2 uv = place.xy * 0.5 + 0.5;
    vec2 border = smoothstep(vec2(0.0), vec2(0.04), uv) * smoothstep(vec2(0.0), vec2(0.04), 1.0 - uv);
    if (border.x * border.y <= 0.0)
        return 1.0;
    if (style.y < 1.5)
    {
        vec2 near = texelFetch(_shadowTex, ivec2(uv * vec2(textureSize(_shadowTex, 0))), 0).rg;
        return 1.0 - _shadowDark * border.x * border.y * step(near.r + near.g / 255.0 + 0.0008, place.z);
    }
    // 4 x 4 pixels, those at the rim only as far as they reach into a square of 3 that moves smoothly.
    vec2 pixel = uv * vec2(textureSize(_shadowTex, 0)) - 0.5;
    vec2 part = fract(pixel);
    vec4 across = vec4(1.0 - part.x, 1.0, 1.0, part.x);
    vec4 up = vec4(1.0 - part.y, 1.0, 1.0, part.y);
    float hidden = 0.0;
    for (int y = 0; y < 4; y++)
        for (int x = 0; x < 4; x++)
        {
            vec2 near = texelFetch(_shadowTex, ivec2(pixel) + ivec2(x - 1, y - 1), 0).rg;
            hidden += across[x] * up[y] * step(near.r + near.g / 255.0 + 0.0008, place.z);
        }
    return 1.0 - _shadowDark * border.x * border.y * hidden / 9.0;
}

vec3 ambientLight(vec3 normal)
{
    return normal.y > 0.0 ? mix(equatorLight.rgb, skyLight.rgb, normal.y) : mix(equatorLight.rgb, groundLight.rgb, -normal.y);
}

// Slow shade that the clouds draw over the land.
float cloudPassing(vec3 from)
{
    if (style.z < 1.5 || air.x <= 0.0)
        return 1.0;
    vec2 place = from.xz * 0.045 + vec2(0.02, 0.013) * eye.w;
    return 1.0 - 0.35 * air.x * smoothstep(0.5, 0.8, noise(place) * 0.75 + noise(place * 2.7) * 0.25);
}

// What is left of a colour after its way through the air, from 0 to 1.
float clearness()
{
    float distance = length(vPosition - eye.xyz);
    float clear = 1.0;
    if (fog.x == 1.0) clear = (fog.z - distance) / max(fog.z - fog.y, 0.001);
    else if (fog.x == 2.0) clear = exp(-fog.w * distance);
    else if (fog.x == 3.0) clear = exp(-fog.w * fog.w * distance * distance);
    return clamp(clear, 0.0, 1.0);
}

vec3 withFog(vec3 color) { return mix(fogColor.rgb, color, clearness()); }

// How far away the solid thing behind this pixel is; only where the camera notes it.
uniform sampler2D _CameraDepthTexture;
float distanceBehind()
{
    float depth = texture(_CameraDepthTexture, gl_FragCoord.xy * viewSize.zw).r * 2.0 - 1.0;
    return 2.0 * lens.z * lens.w / (lens.w + lens.z - depth * (lens.w - lens.z));
}

// The side that faces the eye, for surfaces that are seen from both.
vec3 facingNormal() { return normalize(gl_FrontFacing ? vNormal : -vNormal); }

float brightness(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }

uniform float _isUiClip;
uniform float _MinX;
uniform float _MaxX;
uniform float _MinY;
uniform float _MaxY;
uniform vec4 _UiRootPlace;

// Effects in windows can be cut to a rectangle. It is given in the world or from the root of the widgets, which lies far out: only one
// of the two can be meant.
bool isInPanel(vec2 place) { return all(greaterThanEqual(place, vec2(_MinX, _MinY))) && all(lessThanEqual(place, vec2(_MaxX, _MaxY))); }

void cutToPanel()
{
    if (_isUiClip > 0.5 && !isInPanel(vPosition.xy) && !isInPanel(vPosition.xy - _UiRootPlace.xy))
        discard;
}

// The light that a matt surface sends to the eye. Colours go in and come out as artists see them.
vec3 litSurface(vec3 color)
{
    vec3 normal = facingNormal();
    vec3 light = ambientLight(normal);
    // A step off the surface, or it would shade itself.
    float passing = sunPassing(vPosition + normal * 0.03) * cloudPassing(vPosition);
    if (lightmapPlace.x != 0.0)
        light = toLinear(texture(_Lightmap, vUv2 * lightmapPlace.xy + lightmapPlace.zw).rgb) * 2.0 * mix(1.0, passing, 0.7);
    else
        light += sunColor.rgb * max(dot(normal, toSun.xyz), 0.0) * passing;
    return toScreen(withFog(toLinear(color) * light));
}

// 0 where the body faces the eye, 1 at its outline.
float outline() { return 1.0 - max(dot(normalize(vNormal), normalize(eye.xyz - vPosition)), 0.0); }

// Skin, cloth and metal. Light wraps round the body and comes back from the ground, so that no side is dead and faces stay
// friendly; a bright rim sets the body off from what is behind it.
vec3 litBody(vec3 color, vec3 rimColor, float rimWidth)
{
    vec3 normal = normalize(vNormal);
    // From outside the body: hair and arms would throw hard shadows on faces.
    float sun = clamp(dot(normal, toSun.xyz) * 0.6 + 0.4, 0.0, 1.0) * sunPassing(vPosition + toSun.xyz * 0.8);
    vec3 light = ambientLight(normalize(normal + vec3(0.0, 0.7, 0.0))) * 1.15 + sunColor.rgb * sun;
    float rim = pow(outline(), 3.0) * rimWidth * (0.4 + 0.6 * max(normal.y, 0.0));
    return toScreen(withFog(toLinear(color) * light + toLinear(rimColor) * rim * 0.5));
}

#endif

// Shines through what hides it, so that nobody loses sight of a monster. Drawn after all that could be in front.
#shader Mav/MonsterShaderOcc
#property _BehindColor color 1 0.45 0.3 0.5
#pass blend=alpha depth=behind
#fragment
uniform vec4 _BehindColor;

void main()
{
    result = vec4(_BehindColor.rgb, _BehindColor.a * (0.35 + 0.65 * outline()));
}
#use Character
#queue 2450

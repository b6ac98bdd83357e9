// Writes how far each thing is from the light, from 0 at the near to 1 at the far plane: in red coarsely, in green the rest.
#shader genShadow
#pass cull=off
#fragment
void main()
{
    float depth = clamp((-(worldToCamera * vec4(vPosition, 1.0)).z - lens.z) / (lens.w - lens.z), 0.0, 1.0);
    float coarse = floor(depth * 255.0) / 255.0;
    result = vec4(coarse, (depth - coarse) * 255.0, 0.0, 1.0);
}

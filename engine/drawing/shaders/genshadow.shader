// Writes how far each thing is from the light. The target has no depth buffer: blending keeps the nearest.
#shader genShadow
#pass blend=min cull=off depth=off
#fragment
void main()
{
    result = vec4(vec3((-(worldToCamera * vec4(vPosition, 1.0)).z - lens.z) / (lens.w - lens.z)), 1.0);
}

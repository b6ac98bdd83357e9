// Throws a flat shadow on the ground at its feet, along _LightDir. The shadow is drawn first: the body may stand in it.
#shader Mav/PlayerShader_Shadow
#shader Mav/MonsterShader_Shadow
#shader Mav/MonsterShader_UVMask_Shadow
#shader Mav/MonsterShaderTransBOSS_Shadow
#property _LightDir vector 0.5 -1 0.4 0
#pass blend=multiply depth=read layers=one
#vertex
uniform vec4 _LightDir;

void main()
{
    plainSurface();
    vec3 along = _LightDir.xyz / min(_LightDir.y, -0.1);
    float height = vPosition.y - world[3].y;
    vPosition -= along * max(height - 0.02, 0.0);
    gl_Position = viewProjection * vec4(vPosition, 1.0);
}
#fragment
void main()
{
    result = vec4(vec3(0.62, 0.64, 0.72), 1.0);
}
#use Character
#queue 2440

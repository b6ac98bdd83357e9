// Shows nothing itself, and hides whatever is drawn later behind it: models in a list, beyond the list's edge.
#shader Mask
#queue 3000
#pass blend=alpha cull=off
#fragment
void main()
{
    result = vec4(0.0);
}

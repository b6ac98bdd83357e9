namespace Engine;

/// <summary>
/// Meshes of something that turns to the camera and so is made anew for each. One camera may draw while another one still collects
/// (a mirror in the view), so they can't share a single mesh.
/// </summary>
internal sealed class ViewMeshes
{
    private readonly List<Mesh> _meshes = [];

    public Mesh For(DrawList list)
    {
        while (_meshes.Count <= list.Number)
            _meshes.Add(new Mesh());
        return _meshes[list.Number];
    }

    public void Destroy() => _meshes.ForEach(static mesh => mesh.DestroyNow());
}

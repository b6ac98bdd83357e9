/*
 * Turns a glTF scene into engine objects, meshes, materials and sampled clips. Load opens the file
 * with SharpGLTF and hands it to a Reader, which serves for one load and keeps what it makes in
 * dictionaries keyed by the file's own objects. Read depends on its order: first the whole tree of
 * objects, then the renderers, whose skins look up their joints in that tree, then the clips,
 * which name their objects by path. Positions, normals, rotations and bind matrices go through the
 * Mirror methods on the way.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>
/// Reads models from modelling programs (.glb and .gltf). Their world is right-handed; everything is mirrored here, once, by
/// turning x round. Faces, which look along z, keep looking there.
/// </summary>
public static class GltfFile
{
    /// <summary>
    /// The file's curves are not kept; ReadClip samples each motion at about this rate.
    /// </summary>
    private const int StepsPerSecond = 30;

    /// <summary>The whole scene of the file below one object, and its motions.</summary>
    public sealed record Model(SceneObject Root, IReadOnlyList<AnimationClip> Clips);

    /// <param name="loops">Says by name which motions begin anew at their end; the file does not know. Without it, all do.</param>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Model Load(string path, Predicate<string>? loops = null)
    {
        // Whether the file is there is one question, what it holds another: that may name further files, or nonsense.
        File.OpenRead(path).Dispose();
        // Whatever fails in here, the caller's predicate included, comes out as
        // InvalidDataException with the cause inside. A missing file has already been reported
        // above, by its own exception.
        try
        {
            var file = ModelRoot.Load(path);
            return new Reader(file, Path.GetFileNameWithoutExtension(path)).Read(loops ?? (static _ => true));
        }
        catch (Exception problem)
        {
            throw new InvalidDataException($"{path} can't be read: {problem.Message}", problem);
        }
    }

    private static Vector3 Mirror(Vector3 place) => new(-place.X, place.Y, place.Z);

    /// <summary>
    /// Mirroring along x keeps turns about x and reverses those about y and z: a quarter turn about
    /// y, (0, 0.71, 0, 0.71), becomes (0, -0.71, 0, 0.71).
    /// </summary>
    private static Quaternion Mirror(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    /// <summary>
    /// Mirrors before and after, so that the matrix takes mirrored points to mirrored points. Only
    /// the entries that link x with another axis, and the x translation, change their sign.
    /// </summary>
    private static Matrix4x4 Mirror(Matrix4x4 matrix)
    {
        var mirror = Matrix4x4.CreateScale(-1, 1, 1);
        return mirror * matrix * mirror;
    }

    private sealed class Reader(ModelRoot file, string name)
    {
        /// <summary>
        /// Holds each node of the default scene, but not the root above them. AddRenderer finds
        /// joints in it, ReadClip the objects that move.
        /// </summary>
        private readonly Dictionary<Node, SceneObject> _objects = [];
        private readonly Dictionary<SharpGLTF.Schema2.Material, Material> _materials = [];
        private readonly Dictionary<Image, Texture?> _textures = [];
        private readonly Dictionary<SharpGLTF.Schema2.Mesh, Mesh> _meshes = [];

        public Model Read(Predicate<string> loops)
        {
            var root = new SceneObject(name);
            foreach (var node in file.DefaultScene.VisualChildren)
                AddNode(node, root);
            // Only after all nodes are made, since a skin may name joints that come later in the
            // tree than its mesh.
            foreach (var (node, made) in _objects)
            {
                if (node.Mesh != null)
                    AddRenderer(node, made);
            }
            return new Model(root, [.. file.LogicalAnimations.Select(motion => ReadClip(motion, root, loops))]);
        }

        private void AddNode(Node node, SceneObject parent)
        {
            // Clips find bones by their paths, so that names must differ and hold no "/".
            var plain = string.IsNullOrEmpty(node.Name) ? $"node{node.LogicalIndex}" : node.Name.Replace('/', '_');
            // When the parent already finds something under that name, the node's index is added:
            // a second "arm" with index 7 becomes "arm_7".
            var made = new SceneObject(parent.Find(plain) == null ? plain : $"{plain}_{node.LogicalIndex}", parent);
            Pose(node.LocalTransform).Apply(made);
            _objects[node] = made;
            foreach (var child in node.VisualChildren)
                AddNode(child, made);
        }

        private static BonePose Pose(SharpGLTF.Transforms.AffineTransform place)
        {
            // The scale stays as it is, since mirroring before and after cancels out along each
            // axis.
            var parts = place.GetDecomposed();
            return new BonePose(Mirror(parts.Translation), Mirror(parts.Rotation), parts.Scale);
        }

        private void AddRenderer(Node node, SceneObject made)
        {
            // Nodes that show the same mesh share one Mesh.
            if (!_meshes.TryGetValue(node.Mesh, out var mesh))
                _meshes[node.Mesh] = mesh = ReadMesh(node.Mesh);
            Material?[] materials = [.. node.Mesh.Primitives.Select(part => ReadMaterial(part.Material))];
            // ReadMesh leaves Bones null unless all vertices have joints and weights; such a mesh
            // is shown stiff, even if its node has a skin.
            if (node.Skin == null || mesh.Bones == null)
            {
                var renderer = made.Add<MeshRenderer>();
                (renderer.Mesh, renderer.SharedMaterials) = (mesh, materials);
                return;
            }
            var skinned = made.Add<SkinnedRenderer>();
            // JOINTS_0 holds places in the skin's list of joints, so bind poses and bones must
            // both keep this order.
            var joints = Enumerable.Range(0, node.Skin.JointsCount).Select(node.Skin.GetJoint).ToArray();
            mesh.BindPoses = [.. joints.Select(static joint => Mirror(joint.InverseBindMatrix))];
            // A joint outside the default scene has no entry here, and the load fails.
            skinned.Bones = [.. joints.Select(joint => _objects[joint.Joint])];
            (skinned.Mesh, skinned.SharedMaterials) = (mesh, materials);
        }

        /// <summary>
        /// Joins all primitives into one list of vertices and one of indices; each Part marks the
        /// range of indices that belongs to one primitive, and so to one material.
        /// </summary>
        private static Mesh ReadMesh(SharpGLTF.Schema2.Mesh source)
        {
            var (vertices, bones) = (new List<Vertex>(), new List<VertexBones>());
            var (indices, parts) = (new List<uint>(), new List<Mesh.Part>());
            foreach (var part in source.Primitives)
            {
                // A primitive counts its indices from its own first vertex, so they have to be
                // moved: after 24 vertices of earlier primitives, index 0 becomes 24.
                var first = (uint)vertices.Count;
                var positions = part.GetVertexAccessor("POSITION").AsVector3Array();
                var normals = part.GetVertexAccessor("NORMAL")?.AsVector3Array();
                var uvs = part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
                var uvs2 = part.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array();
                var colors = part.GetVertexAccessor("COLOR_0")?.AsColorArray();
                var joints = part.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
                var weights = part.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
                for (var i = 0; i < positions.Count; i++)
                {
                    // Missing normals become zero, which FindNormals needs as the start of its
                    // sums. Missing colours become white.
                    vertices.Add(new Vertex(Mirror(positions[i]), Mirror(normals?[i] ?? Vector3.Zero), Turn(uvs?[i]), Vertex.Pack(ToScreen(colors?[i] ?? Vector4.One)))
                    {
                        Uv2 = Turn(uvs2?[i]),
                    });
                    if (joints != null && weights != null)
                        bones.Add(VertexBones.Four(joints[i], weights[i]));
                }
                var start = indices.Count;
                // Fronts have their corners the other way round here, and mirroring does not change how that looks.
                foreach (var (a, b, c) in part.GetTriangleIndices())
                    indices.AddRange([first + (uint)a, first + (uint)c, first + (uint)b]);
                // Only this primitive's indices are passed, but all vertices, because the indices
                // already count from the start of the joined list. The spans look into the lists
                // themselves, which must not grow during the call.
                if (normals == null)
                    FindNormals(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices)[start..]);
                parts.Add(new Mesh.Part(start, indices.Count - start));
            }
            // Entries in Bones belong to vertices by position, so a gap would shift the rest. With
            // 100 vertices that have joints and 20 that don't, 100 differs from 120 and the mesh
            // gets no bones at all.
            return new Mesh([.. vertices], [.. indices], [.. parts]) { Name = source.Name ?? "", Bones = bones.Count == vertices.Count ? [.. bones] : null };
        }

        private static void FindNormals(Span<Vertex> vertices, ReadOnlySpan<uint> indices)
        {
            for (var i = 0; i < indices.Length; i += 3)
            {
                ref var a = ref vertices[(int)indices[i]];
                ref var b = ref vertices[(int)indices[i + 1]];
                ref var c = ref vertices[(int)indices[i + 2]];
                // Keeps its full length, twice the triangle's area, so that large faces count for
                // more at shared corners. The swapped corners make up for the mirroring, which
                // alone would turn the product inwards.
                var normal = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
                a.Normal += normal;
                b.Normal += normal;
                c.Normal += normal;
            }
            // A shared vertex comes up several times, which changes nothing: a normal of length 1
            // keeps it.
            foreach (var index in indices)
                vertices[(int)index].Normal = Vector3.Normalize(vertices[(int)index].Normal);
        }

        // Pictures begin at their upper edge there, at the lower one here.
        private static Vector2 Turn(Vector2? uv) => uv is { } place ? new Vector2(place.X, 1 - place.Y) : default;

        /// <summary>
        /// glTF gives these colours as linear light, while ours are meant for the screen: 0.5
        /// becomes about 0.73. Alpha is a share, not light, and stays.
        /// </summary>
        private static Vector4 ToScreen(Vector4 linear) =>
            new(MathF.Pow(linear.X, 1 / 2.2f), MathF.Pow(linear.Y, 1 / 2.2f), MathF.Pow(linear.Z, 1 / 2.2f), linear.W);

        private Material ReadMaterial(SharpGLTF.Schema2.Material? source)
        {
            if (source == null)
                return new Material("Lit");
            // Parts with the same source get the same Material object, not equal copies.
            if (_materials.TryGetValue(source, out var known))
                return known;
            var made = new Material(source.Alpha == AlphaMode.BLEND ? "Unlit/Transparent Colored" : "Lit") { Name = source.Name ?? "" };
            if (source.FindChannel("BaseColor") is { } paint)
            {
                made.MainColor = Color.FromVector(ToScreen(paint.Color));
                if (paint.Texture?.PrimaryImage is { } image)
                {
                    // Several materials may use one image. It is decoded once, and a null result
                    // is remembered too.
                    if (!_textures.TryGetValue(image, out var texture))
                        _textures[image] = texture = Texture.Decode(image.Content.Content.ToArray());
                    made.MainTexture = texture;
                }
            }
            return _materials[source] = made;
        }

        private AnimationClip ReadClip(SharpGLTF.Schema2.Animation motion, SceneObject root, Predicate<string> loops)
        {
            // This is also the name that the predicate is asked about, so a nameless motion with
            // index 3 is "motion3" there.
            var title = string.IsNullOrEmpty(motion.Name) ? $"motion{motion.LogicalIndex}" : motion.Name;
            // A motion of no length, a mere pose, still gets one step of 1/30 s with two samples.
            // One of 0.51 s gets 15 steps of 0.034 s: the step gives way, so that the last sample
            // falls on the end.
            var seconds = MathF.Max(motion.Duration, 1f / StepsPerSecond);
            var steps = Math.Max((int)MathF.Round(seconds * StepsPerSecond), 1);
            // All clips move the same objects, or one would leave the pose of another behind.
            var moved = _objects.Where(pair => file.LogicalAnimations.Any(any => any.FindChannels(pair.Key).Any())).ToArray();
            // Step by step, and within each step object by object, in the same order as the paths
            // below. 15 steps and 20 objects make 16 * 20 = 320 poses.
            var samples = Enumerable.Range(0, steps + 1)
                .SelectMany(step => moved.Select(pair => Pose(pair.Key.GetLocalTransform(motion, seconds * step / steps))));
            return new AnimationClip(title, [.. moved.Select(pair => PathTo(pair.Value))], [.. samples], seconds, loops(title));

            // Climbs to the root and leaves its name out, because ClipRun searches from the root
            // down: a leg below hips gives "hips/leg".
            string PathTo(SceneObject thing) => thing.Parent == root ? thing.Name : $"{PathTo(thing.Parent!)}/{thing.Name}";
        }
    }
}

/*
 * Checks the glTF loader from a file on disk to a moving joint. Write builds a small skinned model
 * as text with its binary data inside and returns its path. The first test loads that file, then
 * checks corners, normal, bones and motion, all expected with x negated; the second feeds the
 * loader text that is no model. Each test deletes the file it made.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Tests;

[Fresh]
public class GltfTests
{
    /// <summary>One triangle on a joint that moves from (0, 0, 0) to (3, 0, 0) within a second.</summary>
    private static string Write()
    {
        // All 41 floats share one buffer of 164 bytes, and the byte offsets in the views below
        // follow this order. The twelve zeros for the joints take 48 bytes, of which the view
        // reads only 12, as unsigned bytes, so the weights begin at 36 + 48 = 84. Adding a number
        // here shifts each later offset.
        float[] numbers = [1, 0, 0, 2, 0, 0, 1, 1, 0, /* joints */ 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, /* weights */ 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, /* times */ 0, 1, /* places */ 0, 0, 0, 3, 0, 0];
        var data = Convert.ToBase64String(MemoryMarshal.AsBytes<float>(numbers));
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.gltf");
        File.WriteAllText(file, $$"""
            {
              "asset": { "version": "2.0" }, "scene": 0, "scenes": [{ "nodes": [0, 1] }],
              "nodes": [{ "name": "body", "mesh": 0, "skin": 0 }, { "name": "joint", "translation": [0, 0, 0] }],
              "skins": [{ "joints": [1] }],
              "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2 } }] }],
              "animations": [{ "name": "slide", "samplers": [{ "input": 3, "output": 4 }], "channels": [{ "sampler": 0, "target": { "node": 1, "path": "translation" } }] }],
              "buffers": [{ "byteLength": {{numbers.Length * 4}}, "uri": "data:application/octet-stream;base64,{{data}}" }],
              "bufferViews": [
                { "buffer": 0, "byteOffset": 0, "byteLength": 36 }, { "buffer": 0, "byteOffset": 36, "byteLength": 12 }, { "buffer": 0, "byteOffset": 84, "byteLength": 48 },
                { "buffer": 0, "byteOffset": 132, "byteLength": 8 }, { "buffer": 0, "byteOffset": 140, "byteLength": 24 }],
              "accessors": [
                { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3", "min": [1, 0, 0], "max": [2, 1, 0] },
                { "bufferView": 1, "componentType": 5121, "count": 3, "type": "VEC4" },
                { "bufferView": 2, "componentType": 5126, "count": 3, "type": "VEC4" },
                { "bufferView": 3, "componentType": 5126, "count": 2, "type": "SCALAR", "min": [0], "max": [1] },
                { "bufferView": 4, "componentType": 5126, "count": 2, "type": "VEC3" }]
            }
            """);
        return file;
    }

    [Test]
    public void Models_are_mirrored_once_with_their_motions()
    {
        var file = Write();
        var model = GltfFile.Load(file, loops: _ => false);
        // The checks below run with the file already gone.
        File.Delete(file);
        var renderer = model.Root.Find("body")!.Get<SkinnedRenderer>()!;
        var corners = renderer.Mesh!.Indices.ToArray().Select(index => renderer.Mesh.Vertices[(int)index].Position).ToArray();
        // Negating x alone would turn the triangle inside out, so the second and third corners
        // also change places: (1, 0, 0), (2, 0, 0), (1, 1, 0) come back as -1, -1, -2 along x.
        Assert.That(corners, Is.EqualTo(new[] { new Vector3(-1, 0, 0), new Vector3(-1, 1, 0), new Vector3(-2, 0, 0) }));
        Assert.That(renderer.Mesh.Vertices[0].Normal, Is.EqualTo(Vector3.UnitZ), "what looked along z still does");

        var joint = model.Root.Find("joint")!;
        Assert.That(renderer.Bones, Is.EqualTo(new[] { joint }));
        var player = model.Root.Add<Animator>();
        player.Controller = new AnimatorController("", new AnimatorState("slide", model.Clips.Single()));
        player.Advance(0.5f);
        // Halfway from 0 to 3 is 1.5, negated like the corners. A motion mirrored twice or not at
        // all would give +1.5.
        Assert.That(joint.LocalPosition.X, Is.EqualTo(-1.5f).Within(1e-4));
    }

    [Test]
    public void A_damaged_file_is_named()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "{ no model");
        Assert.That(() => GltfFile.Load(file), Throws.TypeOf<InvalidDataException>().With.Message.Contains(file));
        File.Delete(file);
    }
}

using System.Numerics;
using Engine;

// Values that scripts make and read like the framework does: Vector3(1, 2, 3).x
[assembly: ScriptedType(typeof(Vector2))]
[assembly: ScriptedType(typeof(Vector3))]
[assembly: ScriptedType(typeof(Vector4))]
[assembly: ScriptedType(typeof(Quaternion))]
[assembly: ScriptedType(typeof(Color))]
[assembly: ScriptedType(typeof(Rect))]

using System.Numerics;

namespace Engine;

/// <summary>
/// A 4×4 matrix as artists, shaders and scripts write it: rows first, for column vectors, so that a·b applies b first.
/// Only cameras, projectors and shader values use it; everything inside the engine works with <see cref="Matrix4x4"/>.
/// </summary>
public readonly struct Matrix : IEquatable<Matrix>
{
    private readonly Matrix4x4 _columns;

    private Matrix(Matrix4x4 transposed) => _columns = transposed;

    public Matrix(
        float m00, float m01, float m02, float m03,
        float m10, float m11, float m12, float m13,
        float m20, float m21, float m22, float m23,
        float m30, float m31, float m32, float m33)
        : this(new Matrix4x4(
            m00, m10, m20, m30,
            m01, m11, m21, m31,
            m02, m12, m22, m32,
            m03, m13, m23, m33))
    {
    }

    public float this[int row, int column] => _columns[column, row];

    /// <summary>This matrix with one element changed.</summary>
    public Matrix With(int row, int column, float value)
    {
        var changed = _columns;
        changed[column, row] = value;
        return new Matrix(changed);
    }

    public Vector4 Row(int row) => new(this[row, 0], this[row, 1], this[row, 2], this[row, 3]);

    public Matrix WithRow(int row, Vector4 value) =>
        With(row, 0, value.X).With(row, 1, value.Y).With(row, 2, value.Z).With(row, 3, value.W);

    public Matrix Inverse => Matrix4x4.Invert(_columns, out var inverse) ? new Matrix(inverse) : default;

    public static Matrix Translation(Vector3 offset) => new(Matrix4x4.CreateTranslation(offset));

    public static Matrix Scaling(Vector3 factors) => new(Matrix4x4.CreateScale(factors));

    public static Matrix operator *(Matrix outer, Matrix inner) => new(inner._columns * outer._columns);

    public static Vector4 operator *(Matrix matrix, Vector4 vector) => Vector4.Transform(vector, matrix._columns);

    /// <summary>The point moved by this matrix, with the division by w that a projection needs.</summary>
    public Vector3 Project(Vector3 point)
    {
        var moved = Vector4.Transform(new Vector4(point, 1), _columns);
        return new Vector3(moved.X, moved.Y, moved.Z) / moved.W;
    }

    public Vector3 Point(Vector3 point) => Vector3.Transform(point, _columns);

    public Vector3 Direction(Vector3 direction) => Vector3.TransformNormal(direction, _columns);

    public static implicit operator Matrix(Matrix4x4 rowVectors) => new(rowVectors);

    public static implicit operator Matrix4x4(Matrix matrix) => matrix._columns;

    public bool Equals(Matrix other) => _columns.Equals(other._columns);

    public override bool Equals(object? other) => other is Matrix matrix && Equals(matrix);

    public override int GetHashCode() => _columns.GetHashCode();

    public static bool operator ==(Matrix a, Matrix b) => a.Equals(b);

    public static bool operator !=(Matrix a, Matrix b) => !a.Equals(b);

    public override string ToString() => $"{Row(0)} {Row(1)} {Row(2)} {Row(3)}";
}

using System.Numerics;

namespace Ostrel;

internal enum PropertyKind { Float, Int, Color, Vector, Matrix, Texture }

/// <summary>One line in the head of a shader file.</summary>
/// <param name="Keywords">The variants that have it: those with one of these keywords; all when 0.</param>
internal sealed record ShaderProperty(PropertyKind Kind, PropertyId Id, bool IsGlobal, Vector4 Default, string DefaultTexture, ulong Keywords)
{
    public bool IsIn(ulong keywords) => Keywords == 0 || (Keywords & keywords) != 0;
}

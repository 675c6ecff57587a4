namespace Ostrel;

/// <summary>A chain of faces: a character takes the first that has it.</summary>
public sealed class Font
{
    /// <summary>The atlas was packed anew: whoever keeps glyph coordinates asks again.</summary>
    public static event Action? AtlasChanged;
    public Material Material => throw new NotImplementedException();

    /// <summary>"main" or "main-bold".</summary>
    public static Font Find(string name) => throw new NotImplementedException();

    /// <summary>Proportional to the size, not rounded.</summary>
    public float LineHeight(float size) => throw new NotImplementedException();
    public Glyph? Glyph(char unit, int size) => throw new NotImplementedException();

    internal static void RaiseAtlasChanged() => AtlasChanged?.Invoke();
}

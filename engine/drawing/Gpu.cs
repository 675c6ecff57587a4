namespace Ostrel;

/// <summary>Drawing at once. A null target is the window.</summary>
public static class Gpu
{
    public static int MaxTextureSize => throw new NotImplementedException();
    public static void Push(RenderTarget? target) => throw new NotImplementedException();
    public static void Pop() => throw new NotImplementedException();
    public static void Clear(Color? color, bool depth = true) => throw new NotImplementedException();
    public static bool Supports(PixelFormat format) => throw new NotImplementedException();
    public static Texture ReadScreen() => throw new NotImplementedException();

    /// <summary>Draws <paramref name="source"/> over the whole target; it becomes the material's _MainTex.</summary>
    public static void Copy(Texture source, RenderTarget? target, Material? through = null, int pass = 0) => throw new NotImplementedException();
    public static void Quad(Rect pixels, Material material, int pass = 0) => throw new NotImplementedException();

    /// <summary>Draws a mesh now. Without an eye the target reaches from 0 to 1.</summary>
    public static void Draw(Mesh mesh, Matrix4 place, Material material, int pass = 0, Camera? eye = null) => throw new NotImplementedException();
}

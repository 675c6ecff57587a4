namespace Ostrel;

/// <summary>Changes for a while what is drawn on; the uses may be nested.</summary>
public static class ActiveRenderTexture
{
    private static int _depth;

    static ActiveRenderTexture() => Engine.OnReset(() => _depth = 0);

    /// <summary>Null stands for the window.</summary>
    public static void Set(RenderTarget? newTexture)
    {
        Gpu.Push(newTexture);
        _depth++;
    }

    /// <summary>Back to what was drawn on before the last <see cref="Set"/>; nothing when there was none.</summary>
    public static void Reset()
    {
        if (_depth == 0)
            return;
        _depth--;
        Gpu.Pop();
    }
}

namespace Ostrel.Interface.Media;

/// <summary>The materials of grey pictures that stand in for others: one for all small ones, one for all large ones, made when they are first wanted.</summary>
/// <param name="path">The grey picture among the resources; its argument is true for small ones.</param>
public sealed class PlaceholderMaterials(Func<bool, string> path) : IDisposable
{
    private const float ThumbPoints = 200;

    private readonly Material?[] _made = new Material?[2];

    public Material? this[bool isThumb]
    {
        get
        {
            ref var made = ref _made[isThumb ? 0 : 1];
            if (made == null && Resources.Load<Material>("Materials/SimpleColoredAlpha") is { } plain)
            {
                made = new(plain);
                made.Set("_MainTex", Resources.Load<Texture>(path(isThumb)));
            }
            return made;
        }
    }

    public void Dispose()
    {
        foreach (var made in _made)
            made?.Dispose();
    }

    /// <summary>One that suits the screen.</summary>
    public static string Fitting(bool isThumb) =>
        ScalerHelper.DummyResourcePath(isThumb ? ThumbPoints * Utils.PixelScale(1) : Math.Max(Screen.Width, Screen.Height));
}

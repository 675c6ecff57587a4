using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The picture of an object. One that has to be fetched fades in when it comes.</summary>
public sealed class ObjectPicture : Component
{
    private const float FadeSeconds = 0.2f;

    private SkyObjectIconLoader? _loader;
    private SkyObject? _object;
    private Texture? _picture;

    // From the template.
    public Sprite Sprite { get; set; } = null!;

    /// <summary>Seen as long as there is no picture.</summary>
    public Control? Substitute { get; set; }

    public void Show(SkyObject obj)
    {
        LetGo();
        _object = obj;
        _loader = ServiceInitializer.Instance<ISkyObjectIconLoader>() as SkyObjectIconLoader;
        _loader?.IconLoaded += OnIconLoaded;
        Set(_loader?.Icon(obj), 1);
    }

    protected override void OnUpdate()
    {
        if (Sprite.Alpha < 1)
            Sprite.Alpha = Math.Min(1, Sprite.Alpha + (Clock.Delta / FadeSeconds));
    }

    /// <summary>Also in a row that never came alive, as those of a list that is covered.</summary>
    protected override void Ended()
    {
        LetGo();
        base.Ended();
    }

    private void OnIconLoaded(SkyObject obj, Texture texture)
    {
        if (obj != _object || texture == _picture)
            return;
        _loader!.UnloadTexture(_picture);
        Set(_loader.Hold(texture), 0);
    }

    private void Set(Texture? texture, float alpha)
    {
        _picture = texture;
        Sprite.SceneObject.Active = texture != null;
        Substitute?.SceneObject.Active = texture == null;
        if (texture == null)
            return;
        Sprite.ShowPicture(texture, isLight: _object is DeepSpaceObject);
        Sprite.Alpha = alpha;
    }

    private void LetGo()
    {
        _loader?.IconLoaded -= OnIconLoaded;
        _loader?.UnloadTexture(_picture);
        _picture = null;
    }
}

namespace Ostrel;

/// <summary>A button whose icon people know in another form on Apple's systems. Its looks share a texture that holds both.</summary>
public class AdaptivePlatformButton : Button
{
    // Parts of the texture, in its design pixels.
    public float IosUvLeft { get; set; }
    public float IosUvTop { get; set; }
    public float IosUvWidth { get; set; }
    public float IosUvHeight { get; set; }

    // On all other systems.
    public float AndroidUvLeft { get; set; }
    public float AndroidUvTop { get; set; }
    public float AndroidUvWidth { get; set; }
    public float AndroidUvHeight { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var look in (ReadOnlySpan<SceneObject?>)[Normal, Pressed])
        {
            if (look?.Get<Sprite>() is not { } sprite)
                continue;
            (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) = OperatingSystem.IsMacOS()
                ? (IosUvLeft, IosUvTop, IosUvWidth, IosUvHeight)
                : (AndroidUvLeft, AndroidUvTop, AndroidUvWidth, AndroidUvHeight);
            sprite.UpdateMesh();
        }
    }
}

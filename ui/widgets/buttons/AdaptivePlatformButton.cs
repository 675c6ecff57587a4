namespace Ostrel;

/// <summary>A button whose icon people know in another form on Apple's systems. Its looks share a texture that holds both.</summary>
public class AdaptivePlatformButton : Button
{
    // Parts of the texture, in its design pixels.
    public float ios_uv_left { get; set; }
    public float ios_uv_top { get; set; }
    public float ios_uv_width { get; set; }
    public float ios_uv_height { get; set; }

    // On all other systems.
    public float android_uv_left { get; set; }
    public float android_uv_top { get; set; }
    public float android_uv_width { get; set; }
    public float android_uv_height { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var look in (ReadOnlySpan<SceneObject?>)[normal, pressed])
        {
            if (look?.Get<Sprite>() is not { } sprite)
                continue;
            (sprite.uv_left, sprite.uv_top, sprite.uv_width, sprite.uv_height) = OperatingSystem.IsMacOS()
                ? (ios_uv_left, ios_uv_top, ios_uv_width, ios_uv_height)
                : (android_uv_left, android_uv_top, android_uv_width, android_uv_height);
            sprite.UpdateMesh();
        }
    }
}

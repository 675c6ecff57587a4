/*
 * Show hides the picture and asks for an icon; the callback keeps it and shows it, and the control
 * disposes the one it holds on replacement or destruction.
 */
namespace Ostrel;

/// <summary>The icon of a program of the catalogue. Until it has come nothing is seen.</summary>
public sealed class AppPicture : RoundSprite
{
    private AppInfo? _app;
    private Texture? _icon;

    public AppPicture()
    {
        Material = Resources.Load<Material>("Materials/Interface/picture");
        ColorTag = "PictureColor";
        UvWidth = 1;
        UvHeight = 1;
        UvSize = new(1);
        Radius = 4;
    }

    public void Show(AppInfo app)
    {
        (_app, Alpha) = (app, 0);
        new AppIconsLoader().Load(app, MathF.Round(DesignSize.X * PixelScale), (loaded, icon) =>
        {
            // An icon that comes after destruction, or after Show was called for another app, is
            // disposed here and never assigned.
            if (!this.IsAlive() || loaded != _app)
            {
                icon.Dispose();
                return;
            }
            _icon?.Dispose();
            _icon = icon;
            SetTexture(icon);
            Alpha = 1;
        });
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _icon?.Dispose();
    }
}

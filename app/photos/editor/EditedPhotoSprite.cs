using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>The photo that is being edited. It tells where it is clicked.</summary>
public sealed class EditedPhotoSprite : Sprite
{
    private Vector2 _pixels;

    /// <summary>The place in the photo, in its own pixels from the lower left corner.</summary>
    public event Action<Vector2>? ImageClicked;

    /// <param name="picture">Stays with the caller, and must live as long as it is shown.</param>
    public void Show(Texture picture)
    {
        _pixels = new(picture.Width, picture.Height);
        (UvWidth, UvHeight) = (picture.Width, picture.Height);
        SetTexture(picture, sync: true);
    }

    /// <summary>From pixels of the window to those of the photo.</summary>
    public Vector2 ScreenPosToSpritePos(Vector2 pos) => (((FromScreen(pos) - PixelPosition) / PixelSize) + new Vector2(0.5f)) * _pixels;

    /// <summary>From a place in a photo, 0 to 1, to pixels of an upright screen, on which a wide photo stands on its right side.</summary>
    public static Vector2 OnUprightScreen(Vector2 place, Vector2 screen, bool isPortrait) =>
        (isPortrait ? place : new Vector2(place.Y, 1 - place.X)) * screen;

    public override void OnClick(Vector2 pos)
    {
        ImageClicked?.Invoke(ScreenPosToSpritePos(pos));
        base.OnClick(pos);
    }
}

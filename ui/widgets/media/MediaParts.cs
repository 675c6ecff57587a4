using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Builds the widget of a picture for templates.</summary>
public static class MediaParts
{
    /// <summary>A picture that fills its parent, covers it and fades in.</summary>
    /// <param name="before">Sets what differs, before the first hook.</param>
    public static MediaPicture AddMediaPicture(this SceneObject parent, string name, Action<SequentialView, MediaPicture>? before = null)
    {
        var view = parent.AddFilling<SequentialView>(name);
        (view.sprite1, view.sprite2) = (AddSprite(view, "first"), AddSprite(view, "second"));
        view.SceneObject.Add<Loader>();
        view.SceneObject.Add<AlphaAnimator>(animator => animator.view = view);
        return view.SceneObject.Add<MediaPicture>(picture => before?.Invoke(view, picture));
    }

    private static Sprite AddSprite(SequentialView view, string name) => new SceneObject(name, view.SceneObject).Add<Sprite>(sprite =>
        (sprite.colorTag, sprite.alpha, sprite.uv_width, sprite.uv_height, sprite.DesignSize) = ("PictureColor", 0, 1, 1, new Vector2(1)));
}

using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Builds the widget of a picture for templates.</summary>
public static class MediaParts
{
    /// <summary>A picture that fills its parent, covers it and fades in.</summary>
    /// <param name="before">Sets what differs, before the first hook.</param>
    public static MediaPicture AddMediaPicture(this SceneObject parent, string name, Action<SequentialView, MediaPicture>? before = null) =>
        parent.AddMediaPicture<Sprite>(name, before);

    /// <summary>The same with round corners.</summary>
    /// <param name="radius">Points.</param>
    public static MediaPicture AddRoundMediaPicture(this SceneObject parent, string name, float radius) =>
        parent.AddMediaPicture<RoundSprite>(name, (view, _) => ((RoundSprite)view.Sprite1!).Radius = ((RoundSprite)view.Sprite2!).Radius = radius);

    private static MediaPicture AddMediaPicture<T>(this SceneObject parent, string name, Action<SequentialView, MediaPicture>? before) where T : Sprite, new()
    {
        var view = parent.AddFilling<SequentialView>(name);
        (view.Sprite1, view.Sprite2) = (AddSprite<T>(view, "first"), AddSprite<T>(view, "second"));
        view.SceneObject.Add<Loader>();
        view.SceneObject.Add<AlphaAnimator>(animator => animator.View = view);
        return view.SceneObject.Add<MediaPicture>(picture => before?.Invoke(view, picture));
    }

    private static T AddSprite<T>(SequentialView view, string name) where T : Sprite, new() => new SceneObject(name, view.SceneObject).Add<T>(sprite =>
    {
        sprite.ColorTag = "PictureColor";
        sprite.Alpha = 0;
        sprite.UvWidth = 1;
        sprite.UvHeight = 1;
        sprite.DesignSize = new Vector2(1);
    });
}

using System.Numerics;

namespace Ostrel.Interface.Gallery;

/// <summary>One picture of a grid or strip.</summary>
public class GridPicture : Button
{
    /// <summary>Marks what is special, as a favourite; a template may lack it.</summary>
    public Control? Special { get; set; }

    /// <summary>Gets the id of the picture that was clicked.</summary>
    public Action<string>? PictureClick { get; set; }

    /// <summary>Leads the keyboard on; false where there is no picture that way.</summary>
    public Func<Key, bool>? LeftByKey { get; set; }

    /// <summary>The picture stands in its place.</summary>
    public Action? ImageReady { get; set; }

    public bool IsSpecial
    {
        get => Special is { IsRunning: true };
        set => Special?.SetActive(value);
    }

    /// <summary>Empty without a picture.</summary>
    public virtual string ImageId => "";

    public override bool IsFilledByPicture => true;

    /// <summary>0 as in a grid, 1 as in a strip: for scale modes that lead from one form to the other.</summary>
    public virtual float Progress { set { } }

    /// <param name="size">In points.</param>
    public virtual void SetSize(Vector2 size) { }

    public override void OnClick(Vector2 pos) => PictureClick?.Invoke(ImageId);
    public override bool OnKey(Key key) => LeftByKey?.Invoke(key) ?? false;
}

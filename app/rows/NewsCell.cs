using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an article: its picture, name and date.</summary>
public class NewsCell : Control
{
    private NewsFeedItem? _newsFeedItem;
    private Control? _pictureControl;
    private Vector2? _prevSize;

    // From the template.
    public Control? Content { get; set; }
    public Template? PictureTemplate { get; set; }

    /// <summary>Height of the picture for a width of 1.</summary>
    public float PictureAspect { get; set; } = 1;
    public Button? CellFrameButton { get; set; }
    public SpriteText? NameText { get; set; }
    public IndexedHrefText? DateText { get; set; }

    /// <summary>Points between the picture and the texts.</summary>
    public float TextSpace { get; set; }

    public NewsSelectedHandler? ItemSelected { get; set; }

    public void Init(NewsFeedItem newsFeedItem, IMediaDataProvider? mediaDataProvider)
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _newsFeedItem = newsFeedItem;
        DateText?.Text = newsFeedItem.FormatDate(DateTimeFormatterStyle.Long);
        NameText?.Text = newsFeedItem.Name;
        CellFrameButton?.OnButtonClick = _ => ItemSelected?.Invoke(_newsFeedItem!);

        // A row that is filled again keeps no picture of the other article.
        _pictureControl?.SceneObject.Destroy();
        _pictureControl = PictureTemplate?.Create(Content?.SceneObject ?? SceneObject).Get<Control>();
        if (_pictureControl != null)
            UIUtils.ColorizeRecursively(_pictureControl.SceneObject, Styles.Instance.ColorByKey);
        _prevSize = null;
        if (newsFeedItem.Image is { } image && mediaDataProvider != null)
            _pictureControl?.SceneObject.Find("view")?.Get<MediaPicture>()?.Initialize(image, mediaDataProvider);
    }

    public override void OnLayout()
    {
        var now = PixelSize / PixelScale;
        if (Content is not { } area || (_prevSize is { } before && (now - before).LengthSquared() < 1e-10f))
            return;
        _prevSize = now;
        area.Layout(this);
        var room = area.PixelSize / PixelScale;
        var width = Math.Min(room.X * 0.5f, room.Y / PictureAspect);
        _pictureControl?.DesignSize = new(width, width * PictureAspect);
        foreach (var text in (ReadOnlySpan<SpriteText?>)[NameText, DateText])
            text?.BorderMin = text.BorderMin with { X = width + TextSpace };
    }
}

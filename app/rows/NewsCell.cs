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
    public Control? content { get; set; }
    public Template? pictureTemplate { get; set; }

    /// <summary>Height of the picture for a width of 1.</summary>
    public float pictureAspect { get; set; } = 1;
    public Button? cellFrameButton { get; set; }
    public SpriteText? nameText { get; set; }
    public IndexedHrefText? dateText { get; set; }

    /// <summary>Points between the picture and the texts.</summary>
    public float textSpace { get; set; }

    public NewsSelectedHandler? ItemSelected { get; set; }

    public void Init(NewsFeedItem newsFeedItem, IMediaDataProvider? mediaDataProvider)
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _newsFeedItem = newsFeedItem;
        dateText?.Text = newsFeedItem.FormatDate(DateTimeFormatterStyle.Long);
        nameText?.Text = newsFeedItem.Name;
        cellFrameButton?.OnButtonClick = _ => ItemSelected?.Invoke(_newsFeedItem!);

        // A row that is filled again keeps no picture of the other article.
        _pictureControl?.SceneObject.Destroy();
        _pictureControl = pictureTemplate?.Create(content?.SceneObject ?? SceneObject).Get<Control>();
        if (_pictureControl != null)
            UIUtils.ColorizeRecursively(_pictureControl.SceneObject, Styles.Instance.ColorByKey);
        _prevSize = null;
        if (newsFeedItem.Image is { } image && mediaDataProvider != null)
            _pictureControl?.SceneObject.Find("view")?.Get<MediaPicture>()?.Initialize(image, mediaDataProvider);
    }

    public override void OnLayout()
    {
        var now = size / PixelScale;
        if (content is not { } area || (_prevSize is { } before && (now - before).LengthSquared() < 1e-10f))
            return;
        _prevSize = now;
        area.Layout(this);
        var room = area.size / PixelScale;
        var width = Math.Min(room.X * 0.5f, room.Y / pictureAspect);
        _pictureControl?.DesignSize = new(width, width * pictureAspect);
        foreach (var text in (ReadOnlySpan<SpriteText?>)[nameText, dateText])
            text?.BorderMin = text.BorderMin with { X = width + textSpace };
    }
}

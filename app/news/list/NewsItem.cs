using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>An article in a narrow window: its picture over the whole width, title and preview below.</summary>
public sealed class NewsItem : Control
{
    // Room for the reading time alone.
    private const float WithoutPicture = 52;

    // From the template.
    public Button _newsButton { get; set; } = null!;
    public Button _shareButton { get; set; } = null!;
    public NewsReadMark _readMark { get; set; } = null!;
    public Control _pictureControl { get; set; } = null!;
    public MediaPicture _picture { get; set; } = null!;

    /// <summary>Holds title and preview.</summary>
    public Control _background { get; set; } = null!;
    public SpriteText _title { get; set; } = null!;
    public SpriteText _preview { get; set; } = null!;

    /// <summary>Points between title and preview.</summary>
    public float _textSpace { get; set; }

    /// <summary>The picture's height for a width of 1.</summary>
    public float _pictureAspect { get; set; } = 9f / 16;

    public Button NewsButton => _newsButton;
    public Button ShareButton => _shareButton;
    public float Height => _background.DesignSize.Y + _background.BorderMax.Y;

    public void Init(IMediaDataProvider? mediaDataProvider, NewsFeedItem item, float width)
    {
        if (item.Image?.Content != null && mediaDataProvider != null)
            _picture.Initialize(item.Image, mediaDataProvider);
        Init(item, width);
    }

    /// <summary>Without its picture: for measuring.</summary>
    /// <param name="width">Of the list, in points.</param>
    public void Init(NewsFeedItem item, float width)
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _title.Text = item.Name.Trim();
        _preview.Text = item.Preview.Trim();
        _readMark.SceneObject.Active = item.ReadingTime > 0;
        _readMark.Init(NewsReadMark.TextOf(item));
        _shareButton.SceneObject.Active = item.CanBeShared;
        var room = width - BorderMin.X - BorderMax.X;
        _pictureControl.DesignSize = new(0, item.Image?.Content == null ? WithoutPicture : EvenSize(WholePixel(room * _pictureAspect)));
        var right = item.CanBeShared ? _shareButton.DesignSize.X : 0;
        foreach (var text in (ReadOnlySpan<SpriteText>)[_title, _preview])
        {
            text.BorderMax = text.BorderMax with { X = right };
            text.SetExpectedWidth(room - right);
        }
        var top = _title.BorderMax.Y + _title.DesignSize.Y + _textSpace;
        _preview.BorderMax = _preview.BorderMax with { Y = top };
        _background.BorderMax = new(0, _pictureControl.DesignSize.Y);
        _background.DesignSize = new(0, top + _preview.DesignSize.Y);
    }
}

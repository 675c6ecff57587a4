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
    public Button NewsButton { get; set; } = null!;
    public Button ShareButton { get; set; } = null!;
    public NewsReadMark ReadMark { get; set; } = null!;
    public Control PictureControl { get; set; } = null!;
    public MediaPicture Picture { get; set; } = null!;

    /// <summary>Holds title and preview.</summary>
    public Control Background { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public SpriteText Preview { get; set; } = null!;

    /// <summary>Points between title and preview.</summary>
    public float TextSpace { get; set; }

    /// <summary>The picture's height for a width of 1.</summary>
    public float PictureAspect { get; set; } = 9f / 16;

    public float Height => Background.DesignSize.Y + Background.BorderMax.Y;

    public void Init(IMediaDataProvider? mediaDataProvider, NewsFeedItem item, float width)
    {
        if (item.Image?.Content != null && mediaDataProvider != null)
            Picture.Initialize(item.Image, mediaDataProvider);
        Init(item, width);
    }

    /// <summary>Without its picture: for measuring.</summary>
    /// <param name="width">Of the list, in points.</param>
    public void Init(NewsFeedItem item, float width)
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Title.Text = item.Name.Trim();
        Preview.Text = item.Preview.Trim();
        ReadMark.SceneObject.Active = item.ReadingTime > 0;
        ReadMark.Init(NewsReadMark.TextOf(item));
        ShareButton.SceneObject.Active = item.CanBeShared;
        var room = width - BorderMin.X - BorderMax.X;
        PictureControl.DesignSize = new(0, item.Image?.Content == null ? WithoutPicture : EvenSize(WholePixel(room * PictureAspect)));
        var right = item.CanBeShared ? ShareButton.DesignSize.X : 0;
        foreach (var text in (ReadOnlySpan<SpriteText>)[Title, Preview])
        {
            text.BorderMax = text.BorderMax with { X = right };
            text.SetExpectedWidth(room - right);
        }
        var top = Title.BorderMax.Y + Title.DesignSize.Y + TextSpace;
        Preview.BorderMax = Preview.BorderMax with { Y = top };
        Background.BorderMax = new(0, PictureControl.DesignSize.Y);
        Background.DesignSize = new(0, top + Preview.DesignSize.Y);
    }
}

using System.Globalization;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>Says on an article's picture how long one reads, and with a dot that nobody has read it yet.</summary>
public sealed class NewsReadMark : Control
{
    private const float Gap = 8;

    // From the template.
    public Control Icon { get; set; } = null!;

    /// <summary>Shown until it's read.</summary>
    public Control Unread { get; set; } = null!;
    public SpriteText Read { get; set; } = null!;

    public static string TextOf(NewsFeedItem article) =>
        (Localization.Localize("NEWS_READING_TIME") ?? "").Replace("%{RT_TIME}", article.ReadingTime.ToString(CultureInfo.CurrentCulture));

    public void Init(string text)
    {
        Read.Text = text;
        Fit(isUnread: true);
    }

    public void MarkAsRead() => Fit(isUnread: false);

    private void Fit(bool isUnread)
    {
        Unread.SceneObject.Active = isUnread;
        var left = isUnread ? Gap + Unread.DesignSize.X : 0;
        Icon.BorderMin = new(left + Gap, 0);
        Read.BorderMin = new(left + Gap + Icon.DesignSize.X + (Gap / 2), 0);
        DesignSize = DesignSize with { X = Read.BorderMin.X + Read.GetTextSizeSimple(Read.Text).X + Gap + 1 };
    }
}

using System.Globalization;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>Says on an article's picture how long one reads, and with a dot that nobody has read it yet.</summary>
public sealed class NewsReadMark : Control
{
    private const float Gap = 8;

    // From the template.
    public Control _icon { get; set; } = null!;

    /// <summary>Shown until it's read.</summary>
    public Control _unread { get; set; } = null!;
    public SpriteText _read { get; set; } = null!;

    public static string TextOf(NewsFeedItem article) =>
        (Localization.Localize("NEWS_READING_TIME") ?? "").Replace("%{RT_TIME}", article.ReadingTime.ToString(CultureInfo.CurrentCulture));

    public void Init(string text)
    {
        _read.Text = text;
        Fit(isUnread: true);
    }

    public void MarkAsRead() => Fit(isUnread: false);

    private void Fit(bool isUnread)
    {
        _unread.SceneObject.Active = isUnread;
        var left = isUnread ? Gap + _unread.DesignSize.X : 0;
        _icon.BorderMin = new(left + Gap, 0);
        _read.BorderMin = new(left + Gap + _icon.DesignSize.X + (Gap / 2), 0);
        DesignSize = DesignSize with { X = _read.BorderMin.X + _read.GetTextSizeSimple(_read.Text).X + Gap + 1 };
    }
}

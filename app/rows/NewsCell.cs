using Ostrel.Service.Media;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an article: its picture, name and date.</summary>
public class NewsCell : Control
{
    public NewsSelectedHandler? ItemSelected { get; set; }

    public void Init(NewsFeedItem newsFeedItem, IMediaDataProvider? mediaDataProvider) { }
}

/*
 * Carries an article between the server's JSON and the program: NewsFeedNode fills it,
 * SQLiteNewsFeedDB stores it and NewsFeedItem parses its texts. Column names are given where the
 * table spells them otherwise than the property.
 */
using Ostrel.SQLite;

namespace Ostrel.Service.NewsFeed;

/// <summary>An article as the database keeps it: texts only, lists and objects as JSON.</summary>
[Table("news")]
public sealed class NewsFeedRow
{
    /// <summary>
    /// By this key a changed article takes the place of its former row.
    /// </summary>
    [PrimaryKey]
    public string? Id { get; set; }
    public string? Title { get; set; }

    [Column("en_title")]
    public string? EnTitle { get; set; }
    public string? Preview { get; set; }
    public string? Description { get; set; }

    [Column("content_title")]
    public string? ContentTitle { get; set; }

    /// <summary>
    /// A number as text, such as 7; NewsFeedItem turns null into 0.
    /// </summary>
    [Column("reading_time")]
    public string? ReadingTime { get; set; }

    [Column("share_url")]
    public string? ShareUrl { get; set; }
    public string? Copyright { get; set; }
    public string? Date { get; set; }
    public string? Tags { get; set; }
    public string? Topics { get; set; }
    public string? Buttons { get; set; }

    [Column("buttons_nx")]
    public string? ButtonsNx { get; set; }

    [Column("promo_apps")]
    public string? PromoApps { get; set; }
    public string? Image { get; set; }

    [Column("text_images")]
    public string? TextImages { get; set; }
}

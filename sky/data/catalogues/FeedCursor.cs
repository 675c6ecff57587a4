using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>How far the changes of a server have been taken in.</summary>
[Table("feed_cursors")]
internal sealed class FeedCursor
{
    [PrimaryKey]
    public string? Name { get; set; }
    public string? Cursor { get; set; }
}

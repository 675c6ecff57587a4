namespace Ostrel;

/// <summary>Keys of the style sheet for a row; null leaves it as its template is.</summary>
public readonly record struct SearchColorTags(string? TitleColorTag, string? CommentColorTag,
    string? InfoColorTag, string? IconColorTag, string? BackgroundColorTag)
{
    public static readonly SearchColorTags Empty;
}

namespace Ostrel;

/// <summary>A link in a text, and what a finger does with it.</summary>
public sealed class HrefInfo(string href)
{
    public string Href => href;

    /// <summary>Links before it in the text, also those without a target.</summary>
    public int Number { get; init; }

    /// <summary>Its first character, counted without any tag.</summary>
    public int StartInTextWithNoTags { get; set; }

    /// <summary>Where the tag of its colour begins in the text that is drawn.</summary>
    public int StartInTextWithStyleTags { get; set; }

    /// <summary>Characters that are seen.</summary>
    public int Length { get; set; }

    /// <summary>One area for each line: pixels from the text's upper left corner, y downwards.</summary>
    public List<Rect> Frames { get; } = [];
    public bool IsPressed { get; set; }
    public bool IsSelected { get; set; }

    /// <summary>The press became a long one.</summary>
    public bool IgnoreClick { get; set; }

    /// <summary>When it was pressed, in seconds of real time.</summary>
    public double Time { get; set; }
}

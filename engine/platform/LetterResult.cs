namespace Ostrel;

/// <summary>How opening a letter went. Whether it is sent nobody learns.</summary>
public enum LetterResult
{
    Opened,

    /// <summary>The mail program takes no files from others.</summary>
    OpenedWithoutFile,
    Failed,
}

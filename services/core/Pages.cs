namespace Ostrel.Service.Core;

/// <summary>Says when to stop turning pages: a server may lead back to the same one, or always have another. The default begins anew.</summary>
public struct Pages
{
    public const int Most = 1000;

    private string? _cursor;
    private int _turned;

    /// <summary>Whether to ask for the page that a cursor leads to.</summary>
    public bool Turn(string? cursor)
    {
        if (string.IsNullOrEmpty(cursor) || cursor == _cursor || ++_turned >= Most)
            return false;
        _cursor = cursor;
        return true;
    }
}

namespace Ostrel.Sky;

/// <summary>Which figures are shown for a kind of object, and their values for one object at one moment.</summary>
/// <param name="keys">In the order of the rows.</param>
public sealed class InfoFigureData(string[] keys)
{
    public IReadOnlyList<string> AllKeys { get; } = keys;

    /// <summary>Of the rows that have a value.</summary>
    public string[] Keys { get; private set; } = [];
    public string[] Values { get; private set; } = [];
    public bool IsEmpty => Keys.Length == 0;

    /// <summary>The key of a figure's name in the table "infotags".</summary>
    public static string KeyTag(string key) => key + "_TAG_NAME";

    /// <summary>Takes the rows that have been worked out for an object.</summary>
    public void SetRows(IEnumerable<(string Key, string Value)> rows)
    {
        var shown = rows.ToArray();
        Keys = [.. shown.Select(row => row.Key)];
        Values = [.. shown.Select(row => row.Value)];
    }
}

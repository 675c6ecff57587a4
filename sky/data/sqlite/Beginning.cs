namespace Ostrel.SQLite;

/// <summary>Asks for texts that begin with what somebody typed, whatever characters that has.</summary>
public static class Beginning
{
    /// <summary>A condition for the column, with one value to be bound.</summary>
    public static string Condition(string column) => column + @" LIKE ? ESCAPE '\'";

    /// <summary>The value.</summary>
    public static string Of(string text) => text.Replace(@"\", @"\\").Replace("%", @"\%").Replace("_", @"\_") + "%";
}

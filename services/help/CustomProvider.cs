namespace Ostrel.Service;

/// <summary>Help lists that are made from a table of texts: how-to lists and the glossary.</summary>
public static class CustomProvider
{
    public static bool Supports(string listName) => listName.StartsWith("HOWTO", StringComparison.Ordinal) || listName == "menuGlossary";

    /// <summary>Empty for a name that isn't supported.</summary>
    public static IReadOnlyList<HowToRow> CreateList(string listName) => [];
}

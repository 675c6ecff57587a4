namespace Ostrel;

public sealed partial class Spotlight
{
    /// <summary>One thing that can be found.</summary>
    public sealed class Item(string identifier, string? domain = null)
    {
        /// <summary>Comes back when the user opens it.</summary>
        public string Identifier { get; } = identifier;
        public string Domain { get; } = domain ?? AppIdentifier.ApplicationIdentifier + ".searchobjects";
        public LocalizedAttribute? Name { get; init; }
        public LocalizedAttribute? Description { get; init; }
        public IReadOnlyList<LocalizedAttribute> AlternateNames { get; init; } = [];
        public IReadOnlyList<LocalizedAttribute> Keywords { get; init; } = [];

        /// <summary>Of a picture file.</summary>
        public string? ThumbnailPath { get; init; }
    }

    /// <summary>One text for all languages, or one for each.</summary>
    public sealed class LocalizedAttribute
    {
        public LocalizedAttribute(string name) => Name = name;
        public LocalizedAttribute(IReadOnlyDictionary<string, string> names) => Names = names;

        public string? Name { get; }

        /// <summary>By language.</summary>
        public IReadOnlyDictionary<string, string>? Names { get; }
    }
}

namespace Ostrel.Sky;

// Texts and sizes are kept by name alone. Europa is a moon and an asteroid, and what was written for the one isn't true of the other.
public partial class SkyObjectsInfoProvider
{
    /// <summary>The first of them that bears a name has the texts under it. All other kinds have theirs with the kind before the name.</summary>
    private static readonly SkyObjectType[] _nameOwners = [SkyObjectType.Planet, SkyObjectType.Constellation, SkyObjectType.Star];

    private readonly HashSet<string>?[] _ownedNames = new HashSet<string>?[_nameOwners.Length];

    /// <summary>The tags under which texts about an object stand.</summary>
    public IReadOnlyList<string>? GetTextTags((SkyObjectType Type, int Id) key)
    {
        lock (SyncRoot)
            return GetInfoObject(key)?.TextTags;
    }

    private IReadOnlyList<string> TextTagsOf(SkyObjectType type, IReadOnlyList<string> tags)
    {
        foreach (var tag in tags)
            if (IsOwnedByOthers(type, tag))
                return [.. tags.Select(it => IsOwnedByOthers(type, it) ? $"{type}_{it}" : it)];
        return tags;
    }

    private bool IsOwnedByOthers(SkyObjectType type, string tag)
    {
        for (var i = 0; i < _nameOwners.Length && _nameOwners[i] != type; i++)
            if ((_ownedNames[i] ??= NamesOf(_nameOwners[i])).Contains(tag))
                return true;
        return false;
    }

    private HashSet<string> NamesOf(SkyObjectType type) => [.. _objectsDataProvider.Get<Data.SkyObject>(type)
        .SelectMany(it => type == SkyObjectType.Star ? [it.L10nTag] : new[] { it.L10nTag, it.Name }).OfType<string>()];
}

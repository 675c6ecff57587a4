namespace Ostrel.Sky;

/// <summary>Sun, Earth and Moon, without which there is no sky: the observer stands on the Earth, and all light comes from the Sun.</summary>
internal static class FirstBodies
{
    private const int Sun = 0, Earth = 3, Moon = 31;

    /// <summary>1 for a catalogue that has all three in their places.</summary>
    public const string Proof =
        "SELECT count(*) = 3 FROM planet WHERE (id = 0 AND parentId IS NULL) OR (id = 3 AND parentId = 0) OR (id = 31 AND parentId = 3)";

    /// <summary>Whether a change leaves the three where they are, and hangs no body on itself.</summary>
    /// <param name="record">Null takes the object away.</param>
    public static bool Allow((SkyObjectType Type, int Id) key, Data.SkyObject? record)
    {
        if (key.Type != SkyObjectType.Planet)
            return true;
        var parent = (record as Data.Planet)?.ParentId;
        return key.Id switch
        {
            Sun => record != null && parent == null,
            Earth => parent == Sun,
            Moon => parent == Earth,
            _ => parent != key.Id,
        };
    }
}

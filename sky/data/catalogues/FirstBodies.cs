namespace Ostrel.Sky;

/// <summary>Sun, Earth and Moon, without which there is no sky: the observer stands on the Earth, and all light comes from the Sun.</summary>
internal static class FirstBodies
{
    /// <summary>1 for a catalogue that has all three in their places.</summary>
    public static readonly string Proof = $"SELECT count(*) = 3 FROM planet WHERE (id = {BodyId.Sun} AND parentId IS NULL)"
        + $" OR (id = {BodyId.Earth} AND parentId = {BodyId.Sun}) OR (id = {BodyId.Moon} AND parentId = {BodyId.Earth})";

    /// <summary>Whether a change leaves the three where they are, and hangs no body on itself.</summary>
    /// <param name="record">Null takes the object away.</param>
    public static bool Allow((SkyObjectType Type, int Id) key, Data.SkyObject? record)
    {
        if (key.Type != SkyObjectType.Planet)
            return true;
        var parent = (record as Data.Planet)?.ParentId;
        return key.Id switch
        {
            BodyId.Sun => record != null && parent == null,
            BodyId.Earth => parent == BodyId.Sun,
            BodyId.Moon => parent == BodyId.Earth,
            _ => parent != key.Id,
        };
    }
}

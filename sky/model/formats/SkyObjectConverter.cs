using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Formatters;

/// <summary>Reads the kinds and numbers of objects from links, lists and answers of servers.</summary>
public static class SkyObjectConverter
{
    /// <param name="obj">Number and kind.</param>
    /// <param name="skyObject">The number is -1 where the kind can't be read.</param>
    public static bool GetSkyObject((string? Id, string? Type) obj, out (SkyObjectType Type, int Id) skyObject)
    {
        skyObject.Id = -1;
        return GetSkyObjectType(obj.Type, out skyObject.Type) && GetSkyObjectId(obj.Id, out skyObject.Id);
    }

    /// <summary>By name or number; only kinds that objects can have.</summary>
    public static bool GetSkyObjectType([NotNullWhen(true)] string? type, out SkyObjectType skyObjectType)
    {
        if (Enum.TryParse(type, out skyObjectType) && skyObjectType is > SkyObjectType.None and < SkyObjectType.LastSkyObjectType)
            return true;
        skyObjectType = SkyObjectType.None;
        Log.Error($"GetSkyObjectType error. Unknown type: {type}");
        return false;
    }

    public static bool GetSkyObjectId([NotNullWhen(true)] string? id, out int skyObjectId)
    {
        if (int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out skyObjectId))
            return true;
        Log.Error($"GetSkyObjectId error. Unknown id: {id}");
        return false;
    }
}

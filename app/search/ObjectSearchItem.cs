using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky as the search knows it.</summary>
public sealed class ObjectSearchItem : SearchItem
{
    public ObjectSearchItem(SkyObject skyObject, ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        SkyObject = skyObject;
        (this.isAccessible, this.isSelectable, this.isSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public SkyObject SkyObject { get; set; }
}

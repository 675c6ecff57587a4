using Ostrel.Interface.Gallery;
using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro;

/// <summary>Serves stored photos from a list of their ids, which belongs to the panel: what is removed here leaves the disk too.</summary>
public abstract class ImagesManager_Photo : ImagesManager
{
    private List<string> _ids = [];

    public override int ImageCount => _ids.Count;

    protected static IDataProvider? Store => ServiceInitializer.Instance<IDataProvider>();

    public void Init(List<string> ids) => _ids = ids;

    public override void Remove(int index)
    {
        if (GetId(index) is not { } id || Store?.Delete(id) != true)
            return;
        _ids.RemoveAt(index);
        base.Remove(index);
    }

    public override string? GetId(int index) => index >= 0 && index < _ids.Count ? _ids[index] : null;
    public override int GetIndex(string? id) => id == null ? -1 : _ids.IndexOf(id);
}

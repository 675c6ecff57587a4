using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Selects the asterism at a place of the list, and turns the sky to it.</summary>
internal sealed class AsterismSwitch : Component
{
    private Constellation[] _asterisms = [];
    private int _shown = -1;

    public SelectionScript Selection { get; set; } = null!;
    public SkyViewer Viewer { get; set; } = null!;

    /// <summary>The one to show; beyond the last one the last.</summary>
    public int Index { get; set; }
    public int Count => _asterisms.Length;

    /// <summary>Of the one that is shown.</summary>
    public string Name { get; private set; } = "";

    protected override void OnCreate() => _asterisms =
        [.. ServiceInitializer.Require<IObjects>().SkyObjects<Constellation>(SkyObjectType.Constellation).Where(figure => figure.IsAsterism)];

    protected override void OnUpdate()
    {
        if (_asterisms.Length == 0)
            return;
        Index = Math.Clamp(Index, 0, _asterisms.Length - 1);
        if (Index == _shown)
            return;
        _shown = Index;
        var shown = _asterisms[Index];
        Name = shown.Name ?? "";
        Selection.SelectedObject = shown;
        Viewer.SetObserverCamera(shown, 0);
    }
}

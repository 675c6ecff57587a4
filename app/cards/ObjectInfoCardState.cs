/*
 * Keeps the object of a card with its chosen tab and figures tab, both as the names "0", "1" and
 * "2" of the tab controls. Both constructors run Init, which starts from the tabs last stored in
 * the settings; ObjectInfoCard.SelectTab and the setter of FiguresTabName store later choices
 * there.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The card of an object as the user left it: its tabs, its moment.</summary>
public sealed class ObjectInfoCardState : ViewPanelState<ObjectInfoCard>
{
    private string _figuresTabName = "0";

    public ObjectInfoCardState(SkyObject obj, (SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams) => Init(obj);

    public ObjectInfoCardState(SkyObject obj, NavigationSource source) : base(source) => Init(obj);

    public SkyObject Object { get; private set; } = null!;
    public string TabName { get; set; } = "0";

    /// <summary>Also where the next card begins.</summary>
    public string FiguresTabName
    {
        get => _figuresTabName;
        set
        {
            _figuresTabName = value;
            if (ServiceInitializer.Instance<IUISettings>() is { } settings)
                settings.LastActiveTabInFoFiguresForObjectInfoCard = GetFiguresTabByName(value);
        }
    }

    public static string GetTabName(ObjectInfoCardTab tab) => tab switch
    {
        ObjectInfoCardTab.Figures => "1",
        ObjectInfoCardTab.Events => "2",
        _ => "0",
    };

    public static string GetFiguresTabName(ObjectTabContentType type) => type switch
    {
        ObjectTabContentType.MagnitudeGraph => "1",
        ObjectTabContentType.SpaceView => "2",
        _ => "0",
    };

    /// <summary>
    /// The cast needs the enum's values to agree with GetTabName: Figures must be 1 and Events 2.
    /// Null or an unknown name gives 0.
    /// </summary>
    public static ObjectInfoCardTab GetTabByName(string? name) => (ObjectInfoCardTab)Number(name);
    public static ObjectTabContentType GetFiguresTabByName(string? name) => (ObjectTabContentType)Number(name);

    private static int Number(string? name) => name switch
    {
        "1" => 1,
        "2" => 2,
        _ => 0,
    };

    private void Init(SkyObject obj)
    {
        Object = obj;
        var settings = ServiceInitializer.Instance<IUISettings>();
        TabName = GetTabName(settings?.LastActiveTabForObjectInfoCard ?? default);
        // Sets the field, since the property's setter would write the value just read back to the
        // settings.
        _figuresTabName = GetFiguresTabName(settings?.LastActiveTabInFoFiguresForObjectInfoCard ?? default);
        IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(obj);
    }
}

/*
 * Creates scene objects for the missions at the current body when its missions surface is enabled,
 * and destroys them when such a surface is disabled. Between these events _craft holds them, and
 * _next says which one the single button flies to. ShowCraft picks a craft, sets its size on the
 * screen and hands the flight to FlyTo in the other part of the class. OnStart calls PrepareCraft,
 * and OnDestroy calls ForgetCraft.
 */
using Ostrel.Sky;

namespace Ostrel;

// The craft at a body are there as long as its mode wants them. One button flies from each to the next.
internal sealed partial class GlobesView
{
    private const float CraftShare = 0.35f, CraftButtonWidth = 250;

    /// <summary>Where the flights begin.</summary>
    private static readonly string[] _first = ["Apollo 11", "Curiosity"];

    /// <summary>
    /// Filled by AddCraft and owned by this view: RemoveCraft destroys the objects and empties the
    /// list.
    /// </summary>
    private readonly List<SolarSceneObject> _craft = [];
    private ChoiceRow _craftRow = null!;
    private int _next;

    /// <summary>What stands at the body or circles it.</summary>
    public IEnumerable<SolarObject> Craft => _craft.Select(static it => it.SolarObject);

    /// <summary>
    /// The index must lie within _craft, so the list may not be empty.
    /// </summary>
    public void ShowCraft(int index)
    {
        // The next index wraps round: with three craft, index 2 leads to 0. The place is reset to
        // centre the craft, and on a window 1600 pixels long it gets 560.
        var craft = _craft[index].SolarObject;
        (_next, _place, Pixels) = ((index + 1) % _craft.Count, default, CraftShare * Math.Max(SkyScreen.Width, SkyScreen.Height));
        Select(craft);
        FlyTo(craft);
        NameNext();
    }

    private void PrepareCraft()
    {
        _craftRow.ButtonWidth = CraftButtonWidth;
        // The lambda reads _next at the click, so one button serves all craft. NameNext sets its
        // title once there are some.
        _craftRow.Add("", () => ShowCraft(_next));
        _craftRow.SetActive(false);
        SkyCoreBase.OnSurfaceEnabled += AddCraft;
        SkyCoreBase.OnSurfaceDisabled += RemoveCraft;
    }

    /// <summary>
    /// The events are static: without this they would keep calling a destroyed view.
    /// </summary>
    private void ForgetCraft()
    {
        SkyCoreBase.OnSurfaceEnabled -= AddCraft;
        SkyCoreBase.OnSurfaceDisabled -= RemoveCraft;
    }

    private void AddCraft(Component surface)
    {
        // Surfaces of other kinds or of another body are ignored; _body is what FlyTo last set as
        // home.
        if (surface is not MissionsSurface { SolarObject: var body } || body != _body)
            return;
        foreach (var craft in SolarConstructor.CreateMissions(body, ServiceInitializer.Instance<IMissionsProvider>()))
        {
            if (_solar.CreateSolarSceneObject(craft) is not { } renderer)
                continue;
            renderer.SceneObject.Active = true;
            _craft.Add(renderer);
        }
        // Without craft the row stays hidden, and NameNext, which would index an empty list, is
        // not reached.
        if (_craft.Count == 0)
            return;
        // FindIndex gives -1 when none of the preferred names is there; Max turns that into 0, the
        // first craft.
        _next = Math.Max(0, _craft.FindIndex(static it => _first.Contains(it.SolarObject.Name)));
        _craftRow.SetActive(true);
        NameNext();
    }

    private void RemoveCraft(Component surface)
    {
        if (surface is not MissionsSurface)
            return;
        // The selection is dropped first, so that it does not go on pointing at a craft whose
        // object is destroyed below.
        Select(null);
        _craftRow.SetActive(false);
        foreach (var renderer in _craft)
            renderer.SceneObject.Destroy();
        _craft.Clear();
    }

    private void NameNext() => _craftRow.Buttons[0].SetTitle("Fly to " + _craft[_next].SolarObject.Name);

    /// <summary>Only the chosen craft has its model. It needs no mark: it fills the window.</summary>
    private static void Select(SolarObject? craft)
    {
        if (SceneObject.FindAny<SelectionScript>() is not { } selection)
            return;
        selection.SelectedObject = craft;
        selection.SetMarkAlpha(0, true);
    }
}

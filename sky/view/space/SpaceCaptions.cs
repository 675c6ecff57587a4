/*
 * Creates and destroys the captions of solar bodies and decides in each update which of them may
 * be seen. OnUpdate first moves the captions to where their bodies stand at the current time, then
 * sorts the bodies by rank, and last lets each visible name hide those of lower rank that it
 * overlaps. The fading itself is left to SpaceCaption, which only gets its target here. Nothing is
 * moved or hidden until TimeData is set.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The names in the small solar system. Where two would overlap, the chosen body's stays, else that of the nearer one.</summary>
[Order(-200)]
public sealed class SpaceCaptions : Component
{
    private readonly Dictionary<SolarObject, SpaceCaption> _captions = [];
    /// <summary>
    /// Has the same bodies as _captions, which is indexed with its entries; add and remove in both.
    /// The order is kept between frames.
    /// </summary>
    private readonly List<SolarObject> _sorted = [];
    private readonly HashSet<SolarObject> _isHidden = [];
    private ISkyObjectsInfoProvider? _infoProvider;
    private SolarObject? _selectedObject;

    // Set in the template.
    public Template Template { get; set; } = null!;
    public SpaceViewer Viewer { get; set; } = null!;

    public ITimeData? TimeData { get; set; }

    public void ShowCaptions(IReadOnlyList<SolarObject> objects)
    {
        foreach (var one in objects)
            ShowCaption(one, false);
    }

    public void ShowCaption(SolarObject solarObject, bool isSelected)
    {
        // One caption for each body: a repeated call changes nothing, not even the choice.
        if (_captions.ContainsKey(solarObject))
            return;
        _infoProvider ??= ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        var caption = Template.Create(SceneObject).Get<SpaceCaption>()!;
        caption.Viewer = Viewer;
        caption.Text = _infoProvider.GetTitle(solarObject) ?? solarObject.Name ?? "";
        caption.IsVisible = true;
        caption.Color = SolarColors.Of(solarObject.Name);
        _captions.Add(solarObject, caption);
        _sorted.Add(solarObject);
        if (isSelected)
            _selectedObject = solarObject;
    }

    public void HideCaption(SolarObject solarObject)
    {
        if (!_captions.Remove(solarObject, out var caption))
            return;
        caption.SceneObject.Destroy();
        _sorted.Remove(solarObject);
        if (solarObject == _selectedObject)
            _selectedObject = null;
    }

    /// <summary>For a picture of another shape than the window.</summary>
    public void KeepInside()
    {
        foreach (var caption in _captions.Values)
            caption.KeepInside();
    }

    protected override void OnCreate() => Styles.Instance.OnModeChanged += UpdateColors;
    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= UpdateColors;

    protected override void OnUpdate()
    {
        if (TimeData == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        // Has to come before sorting and overlap tests, as both read WorldPosition.
        foreach (var (solarObject, caption) in _captions)
            caption.WorldPosition = solarObject.GetPosition(TimeData.Jd, navigator);
        Sort();

        _isHidden.Clear();
        for (var i = 0; i < _sorted.Count; i++)
        {
            // A hidden name hides no other: if A covers B and B covers C, but A does not reach C,
            // then A and C stay.
            if (_isHidden.Contains(_sorted[i]))
                continue;
            for (var j = i + 1; j < _sorted.Count; j++)
                if (_captions[_sorted[i]].Intersects(_captions[_sorted[j]]))
                    _isHidden.Add(_sorted[j]);
        }
        foreach (var (solarObject, caption) in _captions)
            caption.IsVisible = !_isHidden.Contains(solarObject);
    }

    /// <summary>The chosen body first, then the nearest ones. They are few, and nearly in order from the frame before.</summary>
    private void Sort()
    {
        // Insertion sort: ranks 4, 9, 1 become 1, 4, 9 as the last one moves past both. Equal
        // ranks keep their order, so such names don't swap from frame to frame.
        for (var i = 1; i < _sorted.Count; i++)
        {
            var moved = _sorted[i];
            var (rank, j) = (Rank(moved), i);
            for (; j > 0 && Rank(_sorted[j - 1]) > rank; j--)
                _sorted[j] = _sorted[j - 1];
            _sorted[j] = moved;
        }
    }

    /// <summary>
    /// Squared distances are never negative, so -1 puts the chosen body first.
    /// </summary>
    private double Rank(SolarObject solarObject) =>
        solarObject == _selectedObject ? -1 : Vector3D.SqrDistance(_captions[solarObject].WorldPosition, Viewer.Position);

    private void UpdateColors()
    {
        foreach (var (solarObject, caption) in _captions)
            caption.Color = SolarColors.Of(solarObject.Name);
    }
}

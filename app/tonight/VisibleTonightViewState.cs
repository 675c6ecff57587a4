using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Tonight's list as the user left it.</summary>
public sealed class VisibleTonightViewState : ViewPanelState<VisibleTonightView>
{
    private readonly ScreenChoices _choices = ScreenChoices.Current;
    private string? _sortingTab;
    private VisibleTonightParams? _question;
    private DisplayedObjects? _kinds;

    /// <param name="restoreTime">Goes on with the night that made way for a choice in the sky.</param>
    public VisibleTonightViewState(NavigationSource source, DirectionSelectionStatus status,
        Vector2 directionVec, Vector2 directionVecTolerance, bool restoreTime)
        : base(source)
    {
        if (restoreTime && _choices.TonightPutAside is var (jd, isNow, night))
        {
            SetTime(jd, isNow);
            (ChosenNight, IsSheetOpen) = (night, true);
        }

        Take(status, directionVec, directionVecTolerance);
    }

    public VisibleTonightViewState((SkyParams, bool Now) skyParams, NavigationSource source, DirectionSelectionStatus status, Vector2 directionVec,
        Vector2 directionVecTolerance) : base(source, skyParams) => Take(status, directionVec, directionVecTolerance);

    // What the user chooses here is also where the next list begins.
    /// <summary>"0" type, "1" alphabet, "2" date, "3" magnitude.</summary>
    public string SortingTab
    {
        get => _sortingTab ??= _choices.TonightOrder;
        set => _sortingTab = _choices.TonightOrder = value;
    }

    public VisibleTonightParams? VisibleTonightParams
    {
        get => _question ??= _choices.TonightQuestion;
        set => _question = _choices.TonightQuestion = value;
    }

    public DisplayedObjects DisplayedObjects
    {
        get => _kinds ??= _choices.TonightKinds with { };
        set => _kinds = _choices.TonightKinds = value;
    }

    /// <summary>The sheet with the question is open.</summary>
    public bool IsSheetOpen { get; set; }
    public List<CalendarEvent> Events { get; set; } = [];
    public List<SkyObject> Objects { get; set; } = [];

    /// <summary>The key of the text that stands in place of an empty list.</summary>
    public string? WhyEmpty { get; set; }
    public DirectionSelectionStatus DirectionSelectionStatus { get; set; }
    public Vector2 LastSelectedDirectionVec { get; set; }
    public Vector2 LastSelectedDirectionVecTolerance { get; set; }

    /// <summary>The evening that the user has chosen, wherever he goes; null while the panel's moment decides.</summary>
    public LocalDay? ChosenNight { get; set; }

    /// <summary>The sky's faintest magnitude was changed since the list has last followed it.</summary>
    public bool IsSkyOther => _choices.TonightSkyMagnitude is { } followed
        && ServiceInitializer.Instance<Settings.ISkySettings>()?.LimitMagnitude.Value is { } faintest && followed != faintest;

    /// <summary>Of the faintest magnitudes of the sky and of this list, the one that the user changed last counts.</summary>
    public void FollowSky(float faintest)
    {
        if (_choices.TonightSkyMagnitude is { } before && before != faintest)
            VisibleTonightParams?.Magnitude = faintest;
        _choices.TonightSkyMagnitude = faintest;
    }

    private void Take(DirectionSelectionStatus status, Vector2 direction, Vector2 tolerance)
    {
        DirectionSelectionStatus = status;
        if (status == DirectionSelectionStatus.Completed)
            (LastSelectedDirectionVec, LastSelectedDirectionVecTolerance) = (direction, tolerance);
    }

    protected override string Icon => "telescope";
}

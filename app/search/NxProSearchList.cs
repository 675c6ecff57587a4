using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel.NoctovaPro;

public delegate void FindMoreClickedHandler();
public delegate void ListTouchedHandler();

/// <summary>The rows of the search: objects, events and articles, and below the results one that looks further.</summary>
public sealed class NxProSearchList : ListControl
{
    // Which years are known takes two lines.
    private const float SecondLine = 18;

    // A second heading may stand on top, where rows fade away.
    private const float RoomToFade = 16;

    private readonly RowsClock _clock = new();

    private IExperienceProvider? _experienceProvider;
    private IFavoritesProvider? _favoritesProvider;
    private ISkyObjectsInfoProvider? _skyObjectsInfoProvider;
    private bool _softReset;

    /// <summary>Somebody looks further; told before the sources are asked.</summary>
    public event FindMoreClickedHandler? FindMoreClicked;

    /// <summary>By a click, a drag or the wheel.</summary>
    public event ListTouchedHandler? ListTouched;

    // From the template.
    public Template? HeaderTemplate { get; set; }
    public Template? ObjectCellTemplate { get; set; }
    public Template? EventCellTemplate { get; set; }
    public Template? NewsCellTemplate { get; set; }
    public Template? TonightCellTemplate { get; set; }
    public Template? FindMoreCellTemplate { get; set; }
    public Template? NoMoreCellTemplate { get; set; }

    public NxProSearchProvider? SearchProvider { get; set; }
    public INavigationPanel? ParentPanel { get; set; }
    public SearchTab? Tab { get; set; }

    /// <summary>It shows results.</summary>
    public bool IsInSearch { get; set; }
    public bool IsScrolling => ScrollSpeed != 0;
    public float MaxPos => (float)Math.Max(0, TotalSpace - InsetedSize);

    /// <summary>What a click on the first row presses.</summary>
    public Button? FirstRow => GetItem(0, 0) switch
    {
        ObjectCell cell => cell.CellFrameButton,
        EventCell cell => cell.CellFrameButton,
        NewsCell cell => cell.CellFrameButton,
        Button row => row,
        _ => null,
    };

    /// <summary>They tell times that are over, or the days of another place.</summary>
    public bool AreRowsOver => SearchProvider is { } provider && _clock.IsOver(provider.SkyParamsProvider.Now, this);

    /// <summary>The same things may have other dates.</summary>
    public void EndRows() => _clock.End();

    /// <summary>Makes the rows anew at the next layout.</summary>
    public void SoftReset() => _softReset = true;

    public override void ResetContent(int fromSection, int fromItem)
    {
        if ((fromSection, fromItem) == (0, 0) && SearchProvider is { } provider)
            _clock.Start(provider.SkyParamsProvider.Now);
        base.ResetContent(fromSection, fromItem);
    }

    public override int SectionCount() => Tab?.NumSections ?? 0;
    public override int ItemCount(int section) => Tab![section].NumItems;
    public override float GetHeaderSpace(int section) => !HasHeader(section) ? 0
        : HeightOf(HeaderTemplate) + (IsOfYears(section) ? SecondLine : 0) + (section > 0 && !IsInSearch ? RoomToFade : 0);

    /// <summary>What was opened comes first among the recent things.</summary>
    public override object SubjectOf(int section, int index) => (section, Tab![section][index]);

    /// <summary>A figure takes a fourth line.</summary>
    public override float GetItemSpace(int section, int index) => Tab![section][index] switch
    {
        ObjectSearchItem or EventSearchItem when IsByMagnitude => RowTexts.TallRow,
        EventSearchItem item when NamesPlace(item) => RowTexts.TallRow,
        ObjectSearchItem when IsInSearch && SearchProvider!.PhaseMoment != null => RowTexts.TallRow,
        ObjectSearchItem item => ObjectCellTextsControl.RowHeight(item.SkyObject, _skyObjectsInfoProvider!, FoundText(item), Size(inPoints: true).X),
        EventSearchItem item => EventCellTextsControl.RowHeight(item.CalendarEvent, SearchProvider!.DataFormatter, Size(inPoints: true).X),
        NewsSearchItem => HeightOf(NewsCellTemplate),
        { Name: NxProSearchProvider.TONIGHT } => HeightOf(TonightCellTemplate),
        { Name: NxProSearchProvider.FIND_ON_SERVER } => HeightOf(FindMoreCellTemplate),
        _ => HeightOf(NoMoreCellTemplate),
    };

    /// <summary>Header and rows of a section.</summary>
    public float GetSectionSpace(int section)
    {
        var space = GetHeaderSpace(section);
        for (var i = 0; i < ItemCount(section); i++)
            space += GetItemSpace(section, i);
        return space;
    }

    public override Control? CreateHeader(int section)
    {
        if (!HasHeader(section) || HeaderTemplate?.Create(SceneObject) is not { } header)
            return null;
        if (header.Get<Control>()?.GetChildRecursively<SpriteText>("title") is { } title)
        {
            title.Text = TitleOf(section);
            if (IsOfYears(section))
                (title.Multiline, title.DesignSize) = (true, title.DesignSize + new Vector2(0, SecondLine));
        }
        header.Get<Control>()?.DesignSize = new(0, GetHeaderSpace(section));
        return Styled(header.Get<Control>());
    }

    public override Control? CreateItem(int section, int index) => Tab![section][index] switch
    {
        ObjectSearchItem item => CreateObjectItem(item, section, index),
        EventSearchItem item => CreateEventItem(item, section, index),
        NewsSearchItem item => CreateNewsItem(item, section),
        { Name: NxProSearchProvider.TONIGHT } => CreateTonightItem(),
        { Name: NxProSearchProvider.FIND_ON_SERVER } => CreateFindMoreItem(),
        { Name: NxProSearchProvider.NO_MORE_ITEMS } =>
            CreateRow(NoMoreCellTemplate, IsEmpty ? SearchProvider!.WhyNothing : Localization.Localize(NxProSearchProvider.NO_MORE_ITEMS)),
        _ => null,
    };

    public override void OnClick(Vector2 pos)
    {
        base.OnClick(pos);
        ListTouched?.Invoke();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        ListTouched?.Invoke();
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        base.OnSlide(pos, deltaPos, deltaTime);
        ListTouched?.Invoke();
    }

    public override void OnWheel(float wheel)
    {
        base.OnWheel(wheel);
        ListTouched?.Invoke();
    }

    public override void OnLayout()
    {
        if (_softReset)
            ResetContent();
        _softReset = false;
        base.OnLayout();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _experienceProvider = ServiceInitializer.Instance<IExperienceProvider>();
        _favoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        _skyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        Styles.Instance.OnModeChanged += ResetContent;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Styles.Instance.OnModeChanged -= ResetContent;
    }

    protected override bool SpacesFollowWidth => true;

    private bool IsByMagnitude => IsInSearch && SearchProvider!.SortingType == SortingType.Magnitude;

    private static float HeightOf(Template? template) => template?.Peek<Control>()?.DesignSize.Y ?? 0;

    private static Control? Styled(Control? row)
    {
        if (row != null)
            UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return row;
    }

    /// <summary>There are no results, and there won't be any that only wait for their place in the search.</summary>
    private bool IsEmpty => IsInSearch && SearchProvider is { IsComplete: true, ResultsTab.ResultsItems.Count: 0 };

    private bool HasHeader(int section) => Tab![section].NumItems > 0 && (!IsInSearch || TitleOf(section).Length > 0);

    /// <summary>Where nothing was found, that stands above the row that looks further.</summary>
    private string TitleOf(int section) => IsOfNothing(section) ? SearchProvider!.WhyNothing : Tab![section].Title;
    private bool IsOfNothing(int section) => Tab![section] is { NumItems: > 0 } rows && rows[0].Name == NxProSearchProvider.FIND_ON_SERVER && IsEmpty;
    private bool IsOfYears(int section) => IsOfNothing(section) && TitleOf(section) != Localization.Localize(NxProSearchProvider.NOTHING_FOUND);

    private SearchText? FoundText(SearchItem item) => IsInSearch ? SearchProvider!.SearchResults.FoundedText(item) : null;

    private ObjectCell? CreateObjectItem(ObjectSearchItem item, int section, int index)
    {
        if (ObjectCellTemplate?.Create(SceneObject).Get<ObjectCell>() is not { } cell || SearchProvider is not { } provider)
            return null;
        var (skyObject, shown, now) = (item.SkyObject, provider.SkyParamsProvider.Current, provider.SkyParamsProvider.Now);
        if (IsInSearch && provider.AskedFrom is { } day)
            shown = new(day, shown);
        _clock.Await(NextRise.At(shown, provider.Navigator).Of(skyObject).Jd);
        (cell.TimeClicked, cell.TimeLongPressed, cell.ViewInSkyClicked, cell.ItemSelected) =
            (provider.ObjectTimeClicked, provider.ObjectTimeLongPressed, OnViewInSkyClicked,
                one => ItemClicked(item, section, () => provider.ObjectFrameClicked?.Invoke(one)));

        // The marks are for the night that is asked for. Whoever sorts by time sees the rise or set that sorts.
        var night = IsInSearch && provider.AskedNight is { IsOfMoment: false } asked ? asked : null;
        var hours = night?.HoursOf(skyObject, SoftReset) ?? default;
        SkyParams? seenAt = night == null ? shown : hours.Low > 0 ? new(hours.Low + (hours.Length / 2), now) : null;
        _clock.Await(hours.High);
        if (provider is not { AskedMoment: null, SortingType: not SortingType.Date })
            hours = default;
        cell.Init(skyObject, provider.Navigator, shown, seenAt, now, provider.Objects,
            _skyObjectsInfoProvider!, (hours.Low, NotificationType.VisibleTonightVisibilityStart), (hours.High, NotificationType.VisibleTonightVisibilityEnd),
            FoundText(item), Comment(item, now));
        cell.TextsControl?.AskedMoment = IsInSearch ? provider.AskedMoment : null;
        cell.TextsControl?.IsDayKnown = true;
        FavoriteHelper.FavoriteItem(_favoritesProvider, skyObject, cell, ParentPanel, NavigationSource.Item);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    private EventCell? CreateEventItem(EventSearchItem item, int section, int index)
    {
        if (EventCellTemplate?.Create(SceneObject).Get<EventCell>() is not { } cell || SearchProvider is not { } provider)
            return null;

        // After a move its item may still wait for the new dates.
        var (calendarEvent, now) = (item.CalendarEvent.DatedHere(), provider.SkyParamsProvider.Now);
        _clock.Await(EventsHere.Over(calendarEvent, now, provider.Navigator));
        (cell.TimeClicked, cell.TimeLongPressed, cell.ViewInSkyClicked, cell.ItemSelected) =
            (provider.EventTimeClicked, provider.EventTimeLongPressed, OnViewInSkyClicked,
                e => ItemClicked(item, section, () => provider.EventFrameClicked?.Invoke(e)));
        cell.Init(calendarEvent, provider.DataFormatter, provider.Navigator, provider.Objects, now, Comment(item, now), null);
        FavoriteHelper.FavoriteItem(_favoritesProvider, calendarEvent, cell, ParentPanel, NavigationSource.Item);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    private NewsCell? CreateNewsItem(NewsSearchItem item, int section)
    {
        if (NewsCellTemplate?.Create(SceneObject).Get<NewsCell>() is not { } cell)
            return null;
        cell.ItemSelected = article => ItemClicked(item, section, () => SearchProvider?.NewsSelected?.Invoke(article));
        cell.Init(item.NewsFeedItem, SearchProvider?.MediaDataProvider);
        return cell;
    }

    private Control? CreateTonightItem()
    {
        var row = CreateRow(TonightCellTemplate, Localization.Localize(NxProSearchProvider.TONIGHT));
        (row as Button)?.OnButtonClick = _ => SearchProvider?.TonightSelected?.Invoke();
        return row;
    }

    private Control? CreateFindMoreItem()
    {
        var row = CreateRow(FindMoreCellTemplate, Localization.Localize(NxProSearchProvider.FIND_ON_SERVER));
        if (row is FindMoreRow { Button: { } button } its)
            (its.Source, its.IsStillFilled, button.OnButtonClick) =
                (SearchProvider?.SearchResults.ExternalSearchSource, () => SearchProvider is { IsComplete: false }, _ => FindMore());
        return row;
    }

    private Control? CreateRow(Template? template, string text)
    {
        var row = template?.Create(SceneObject).Get<Control>();
        row?.GetChildRecursively<SpriteText>("title")?.Text = text;
        return Styled(row);
    }

    private void FindMore()
    {
        if (SearchProvider is not { SearchResults.ExternalSearchSource.IsSearching: false } provider)
            return;
        FindMoreClicked?.Invoke();
        provider.OnFindMoreItemClicked();
    }

    private string? Comment(SearchItem item, SkyParams now) =>
        IsInSearch ? SearchProvider!.ListSortingProvider.GetComment(item, now, SearchProvider.SortingType)
            ?? (NamesPlace(item) ? DateBarParams.NameOf(SearchProvider.LocationProvider.CurrentLocation) : SearchProvider.PhaseText) : null;

    /// <summary>Whoever asks for an eclipse in New York reads for which place it is told.</summary>
    private bool NamesPlace(SearchItem item) => IsInSearch && SearchProvider!.IsPlaceNamed && item is EventSearchItem { CalendarEvent.Type: var type }
        && type.IsEclipse();

    private void ItemClicked(SearchItem item, int section, Action open)
    {
        SearchItemType? type = IsInSearch ? SearchItemType.Ordinary : section switch { 0 => SearchItemType.Featured, 1 => SearchItemType.Recent, _ => null };
        if (type is { } place)
            ServiceInitializer.Instance<IAggregator>()?.LogSearchClick(item, place);
        open();
    }

    private void OnViewInSkyClicked(SkyObject skyObject)
    {
        CompleteTutorial();
        SearchProvider?.ObjectSelected?.Invoke(skyObject);
    }

    private void OnViewInSkyClicked(CalendarEvent calendarEvent)
    {
        CompleteTutorial();
        SearchProvider?.EventSelected?.Invoke(calendarEvent);
    }

    private void CompleteTutorial()
    {
        if (IsInSearch)
            _experienceProvider?.CompleteTutorial("Tutorial01", false);
    }
}

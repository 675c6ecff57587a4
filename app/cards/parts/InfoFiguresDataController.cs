using System.Text.RegularExpressions;
using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>The tables of facts in a card's list. They follow its clock.</summary>
public sealed partial class InfoFiguresDataController : Component
{
    private const string Gap = "-";

    private SkyParams _param;
    private IEventInfoProvider? _eventInfoProvider;
    private IObjectInfoProvider? _objectInfoProvider;
    private ITimeProvider? _timeProvider;
    private InfoFigureDataListItem[] _figures = [];
    private double _shownJd;

    // From the template.
    public Template ItemTemplate { get; set; } = null!;

    /// <summary>Facts have come or gone: a body that rose yesterday may not do so today.</summary>
    public Action? RowsChanged { get; set; }

    public int FiguresCount => _figures.Length;

    public InfoFigureDataListItem? GetFigure(int i) => i < _figures.Length ? _figures[i] : null;
    public float GetHeight(int i, float width) => GetFigure(i)?.GetHeight(width) ?? 0;

    /// <summary>One table.</summary>
    public void InitFigures(SkyParams param, IObjectInfoProvider provider, ITimeProvider timeProvider)
    {
        (_param, _objectInfoProvider, _eventInfoProvider, _shownJd) = (param, provider, null, param.Jd);
        Follow(timeProvider);
        Clear();
        _figures = [Add(item => item.Init(provider.DynamicFigures(param), "", [provider.CurrentObject]))];
    }

    /// <summary>A table for each object; of several, first one with all of them side by side.</summary>
    public void InitFigures(SkyParams param, IEventInfoProvider provider, ITimeProvider timeProvider)
    {
        (_param, _eventInfoProvider, _objectInfoProvider, _shownJd) = (param, provider, null, param.Jd);
        Follow(timeProvider);
        if (provider.RelatedObjects is not { } objects)
            return;
        Clear();
        var joint = objects.Length > 1 ? new[] { Add(item => item.Init(Joined(provider, param, objects), "", objects)) } : [];
        _figures = [.. joint, .. objects.Select(obj => Add(item => item.Init(provider.Figures(param, obj), TitleOf(provider, obj), [obj])))];
    }

    public void UpdateFigures(SkyParams param)
    {
        _shownJd = param.Jd;
        var hasChanged = false;
        if (_eventInfoProvider is { } provider)
        {
            foreach (var item in _figures)
                hasChanged |= item.Objects is [var only]
                    ? item.UpdateFigures(provider.Figures(param, only))
                    : item.UpdateFigures(Joined(provider, param, item.Objects));
        }
        else if (_objectInfoProvider is { } its && _figures is [var table, ..])
            hasChanged = table.UpdateFigures(its.DynamicFigures(param));
        if (hasChanged)
            RowsChanged?.Invoke();
    }

    protected override void Ended()
    {
        _timeProvider?.TimeChanged -= OnTimeChanged;
        base.Ended();
    }

    private static string TitleOf(IEventInfoProvider provider, SkyObject obj) => provider.SkyObjectsInfoProvider.GetTitle(obj) ?? "";

    // Of seconds, and of hundreds of kilometres.
    [GeneratedRegex(@"(?<= \d\d|\d{3})[.,]\d{1,2}(?=\D*$)")]
    private static partial Regex Fraction();

    /// <summary>All columns have the same rows, in the order of the first that has them. Side by side there is only room for whole seconds.</summary>
    private static FigureData[] Joined(IEventInfoProvider provider, SkyParams param, SkyObject[] objects)
    {
        var columns = Array.ConvertAll(objects, obj => provider.JoinedFigures(param, obj) is { } data ? (data.Keys, data.Values) : ([], []));
        string[] keys = [.. columns.SelectMany(static column => column.Keys).Distinct()];
        return [.. columns.Select((column, i) => new FigureData(keys, Array.ConvertAll(keys, key => ValueOf(column, key)), TitleOf(provider, objects[i])))];

        static string ValueOf((string[] Keys, string[] Values) column, string key) =>
            Array.IndexOf(column.Keys, key) is >= 0 and var at ? Fraction().Replace(column.Values[at], "") : Gap;
    }

    private void Follow(ITimeProvider timeProvider)
    {
        _timeProvider?.TimeChanged -= OnTimeChanged;
        _timeProvider = timeProvider;
        timeProvider.TimeChanged += OnTimeChanged;
    }

    /// <summary>With the present, which comes every frame, once a second; else at once.</summary>
    private void OnTimeChanged(double jd)
    {
        if (IsRunning && (!_timeProvider!.Now || Math.Abs(jd - _shownJd) >= Second))
            UpdateFigures(new(jd, _param));
    }

    private void Clear()
    {
        foreach (var item in _figures)
            item.SceneObject.Destroy();
        _figures = [];
    }

    // Switched off: the list switches on what it shows.
    private InfoFigureDataListItem Add(Action<InfoFigureDataListItem> init)
    {
        var item = ItemTemplate.Create(SceneObject).Get<InfoFigureDataListItem>()!;
        item.SceneObject.SetLayer(SceneObject.Layer);
        UIUtils.ChangeStyleRecursively(item.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        init(item);
        item.SceneObject.Active = false;
        return item;
    }
}

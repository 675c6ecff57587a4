using System.Globalization;

namespace Ostrel;

/// <summary>Binds the names in a menu's file to settings and actions.</summary>
/// <remarks>A name that a menu doesn't have is reported once: its row shows nothing and changes nothing.</remarks>
public abstract partial class MenuControllerBase : IMenuController
{
    private readonly HashSet<string> _reported = [];

    protected MenuControllerBase() => InitParameters();

    /// <inheritdoc/>
    public event Action? OrientationChanged;

    public Dictionary<string, MenuParameter<bool>> BoolParameters { get; protected set; } = [];
    public Dictionary<string, MenuParameter<string>> StringParameters { get; protected set; } = [];
    public Dictionary<string, MenuParameter<int>> IntParameters { get; protected set; } = [];
    public Dictionary<string, MenuParameter<float>> FloatParameters { get; protected set; } = [];
    public Dictionary<string, MenuParameter<FloatRange>> FloatRangeParameters { get; protected set; } = [];

    /// <summary>Each takes the text that its row carries.</summary>
    public Dictionary<string, Action<string?>> MenuActions { get; protected set; } = [];

    public abstract float DefaultItemHeight { get; }
    public abstract float DefaultSectionHeaderHeight { get; }
    public abstract bool UseDefaultRootTitleBar { get; }
    public abstract string GetMenuSectionHeaderPath { get; }

    public T? GetValue<T>(string? name)
    {
        if (Table<T>() is not { } table)
        {
            ReportOnce($"MenuController.GetValue<T>: Unexpected type {typeof(T).Name}");
            return default;
        }

        if (name != null && table.TryGetValue(name, out var parameter))
            return parameter.Getter();
        ReportOnce($"MenuController.GetValue<T>: Couldn't convert {name}. Invalid menu parameter: {name}");
        return default;
    }

    public void SetValue<T>(string? name, T value)
    {
        if (value is null || Table<T>() is not { } table)
        {
            Log.Error($"MenuController.SetValue<T>: Unexpected type {typeof(T).Name}");
            return;
        }

        if (name == null || !table.TryGetValue(name, out var parameter) || parameter.Setter == null)
        {
            Log.Error($"Invalid menu parameter: {name}");
            return;
        }

        parameter.Setter(value);
        LogMenuSettings(name, value);
        if (!IsContinuous<T>())
            SaveStates();
    }

    public virtual bool IsItemEnabled(string? name) => true;
    public virtual bool IsItemVisible(string? name) => true;

    /// <summary>Lines run all the way at the ends of a block of rows, beside gaps and below descriptions; between rows they keep a margin.</summary>
    public virtual SeparatorState ItemSeparatorState(SeparatorPosition position, SeparatorArgs args)
    {
        if (position == SeparatorPosition.Top)
            return args.PreviousItem is EmptyMenuItem || HasDescription(args.PreviousItem) || args.IsFirstItem ? SeparatorState.Full : SeparatorState.Bordered;
        return args.NextItem is EmptyMenuItem || HasDescription(args.CurrentItem) || args.IsLastItem ? SeparatorState.Full : SeparatorState.None;

        static bool HasDescription(IMenuItem? item) => item?.Control is { HasDescription: true };
    }

    public virtual void PlayClick() => ServiceInitializer.Instance<IAudio>()?.PlayClick();

    public virtual void PerformAction(string? name, string? parameter)
    {
        if (name != null && MenuActions.TryGetValue(name, out var action))
            action(parameter);
        else
            Log.Error($"Invalid menu action: {name}");
    }

    public virtual bool PerformResultAction(string? name, string? parameter) => true;

    /// <summary>Fills fresh tables: it may run more than once, and first before the derived constructor has.</summary>
    protected abstract void InitParameters();

    /// <summary>Comes after each change, except of sliders.</summary>
    protected abstract void SaveStates();

    /// <summary>Sliders change in every frame: who wants their values counted does so when they stop.</summary>
    protected virtual void LogMenuSettings<T>(string parameter, T value)
    {
        if (!IsContinuous<T>())
            Analytics.LogEvent("Settings",
                new Dictionary<string, string?> { ["Id"] = parameter, ["Status"] = Convert.ToString(value, CultureInfo.InvariantCulture) });
    }

    protected void RaiseOrientationChanged() => OrientationChanged?.Invoke();

    private static bool IsContinuous<T>() => typeof(T) == typeof(float) || typeof(T) == typeof(FloatRange);

    private Dictionary<string, MenuParameter<T>>? Table<T>() => (object)BoolParameters as Dictionary<string, MenuParameter<T>>
        ?? (object)StringParameters as Dictionary<string, MenuParameter<T>> ?? (object)IntParameters as Dictionary<string, MenuParameter<T>>
        ?? (object)FloatParameters as Dictionary<string, MenuParameter<T>> ?? (object)FloatRangeParameters as Dictionary<string, MenuParameter<T>>;

    // Rows ask in every frame.
    private void ReportOnce(string error)
    {
        if (_reported.Add(error))
            Log.Error(error);
    }
}

/*
 * Gives the program's menu controllers common sizes, extra row types and adapters from settings to
 * rows. CreateItem asks the base first and CustomCreateItem second, while LanguageMenuController
 * puts its own types before both. The Of overloads wrap a stored state in a getter and a setter,
 * so a row works on the setting itself and SaveStates has nothing left to do.
 */
using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>What all menus of the program have in common.</summary>
public abstract class MenuController : MenuControllerBase
{
    public override float DefaultItemHeight => 54;
    public override float DefaultSectionHeaderHeight => 30;
    public override bool UseDefaultRootTitleBar => true;
    public override string GetMenuSectionHeaderPath => "SectionHeader";

    /// <summary>
    /// A type known to the base wins over one of the same name below; a type unknown to both gives
    /// null.
    /// </summary>
    public override IMenuItem? CreateItem(Dictionary<string, object?> entry) => base.CreateItem(entry) ?? CustomCreateItem(entry);

    /// <summary>Counts the value at which a slider was let go.</summary>
    public void LogSliderValue(string? name)
    {
        // Other sliders, such as MilkyWayBrightness, get an empty text and are not logged.
        var value = GetValue<float>(name);
        var text = name switch
        {
            "Magnitude" => Aggregator.FormatFloat(value),
            "Brightness" => Aggregator.FormatFloat01(value),
            _ => "",
        };
        if (text.Length > 0)
            LogMenuSliderSettings(name!, text);
    }

    public void LogMenuSliderSettings(string parameter, string value) =>
        Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = parameter, ["Status"] = value });

    protected override void InitParameters() { }

    /// <summary>The settings store themselves.</summary>
    protected override void SaveStates() { }

    /// <summary>
    /// Reads the state at each call, so a change made elsewhere is seen too.
    /// </summary>
    protected static MenuParameter<bool> Of(BoolState state) => new(() => state.Value, value => state.Value = value);

    /// <summary>
    /// A fixed one has no setter: it can be read but not written.
    /// </summary>
    protected static MenuParameter<float> Of(FloatState state, bool isFixed = false) => new(() => state.Value, isFixed ? null : value => state.Value = value);

    /// <summary>By the number of the chosen one.</summary>
    protected static MenuParameter<int> Of<T>(EnumState<T> state) where T : struct, Enum => new(
        () =>
        {
            // Takes the bits as they are, without boxing, so T must be an enum over a 32-bit type.
            // The local is there because ref needs a variable.
            var value = state.Value;
            return Unsafe.As<T, int>(ref value);
        },
        value => state.Value = Unsafe.As<int, T>(ref value));

    private static IMenuItem? CustomCreateItem(Dictionary<string, object?> entry) => GetString(entry, "type") switch
    {
        "magnitude" => new MagnitudeMenuItem(GetString(entry, "name"), GetString(entry, "text")),
        "brightness" => new BrightnessMenuItem(GetString(entry, "name"), GetString(entry, "text")),
        "constellationPreview" => new ConstellationPreviewMenuItem(),
        "experience" => new ExperienceMenuItem(GetString(entry, "text"), GetString(entry, "description"), GetString(entry, "icon"),
            new(GetString(entry, "button"), GetString(entry, "action"), GetString(entry, "parameter"))),
        _ => null,
    };
}

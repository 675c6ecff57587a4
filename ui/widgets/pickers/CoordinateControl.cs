using System.Globalization;

namespace Ostrel;

/// <summary>Lets the user type a place: latitude, longitude and height, as decimals or in degrees, minutes and seconds.</summary>
/// <remarks>
/// The place itself is kept exactly; texts show it rounded to a few digits, and change it only where the user has changed them.
/// What can't be read stays as it was typed.
/// </remarks>
public sealed class CoordinateControl : Control
{
    public delegate void TextChangedHandler(bool valid);
    public delegate void ModeChangedHandler(string mode);

    // The tab for decimals.
    private const string DefaultLabel = "0";
    private const string Alerts = "alerts";
    private const int Decimals = 4;

    // What was last written into each field: other texts come from the user.
    private readonly Dictionary<EditText, string> _written = [];

    // Degrees, north and east positive; the height in the unit that is shown.
    private double _tempLatitude;
    private double _tempLongitude;
    private double _tempAltitude;

    // The place of the texts that were last written.
    private (double Latitude, double Longitude, double Altitude) _shown;

    private EditText? _lastField;
    private bool _focusField;
    private bool _init;
    private bool _isWriting;
    private bool? _isSlim;
    private double _heightUnit = 1;

    public AnimatedTabControl TabControl { get; set; } = null!;
    public CoordinateLine Latitude { get; set; } = null!;
    public CoordinateLine Longitude { get; set; } = null!;
    public CoordinateLine Elevation { get; set; } = null!;

    /// <summary>Latitude, longitude, height.</summary>
    public EditText[] EditDDD { get; set; } = [];

    /// <summary>Degrees, minutes and seconds of the latitude, those of the longitude, and the height.</summary>
    public EditText[] EditDMS { get; set; } = [];

    /// <summary>Up to this width, in points, there is little room.</summary>
    public float MinWidth { get; set; }

    /// <summary>Whether the fields make a place now.</summary>
    public TextChangedHandler? TextChanged { get; set; }

    /// <summary>The name of the chosen tab.</summary>
    public ModeChangedHandler? ModeChanged { get; set; }

    /// <summary>Return was pressed in the last field.</summary>
    public Action? Finished { get; set; }

    /// <summary>The first thing that keeps the fields from being a place, with the name of its line.</summary>
    public (string Line, CoordinateProblem What)? Problem
    {
        get
        {
            foreach (var (name, line) in (ReadOnlySpan<(string, CoordinateLine)>)[("LATITUDE", Latitude), ("LONGITUDE", Longitude), ("ELEVATION", Elevation)])
                if (line.Problem(IsModeDDD, isNeeded: line != Elevation) is not CoordinateProblem.None and var what)
                    return (name, what);
            return null;
        }
    }

    public bool IsModeDDD => TabControl.Selected == DefaultLabel;

    /// <summary>What stands in the fields of the chosen tab, finished or not, and the two halves of the globe.</summary>
    public (string[] Texts, int Latitude, int Longitude) Typed
    {
        get => (Array.ConvertAll(Edits, static edit => edit.Text), Latitude.SwitcherPosition, Longitude.SwitcherPosition);
        set
        {
            _isWriting = true;
            Latitude.SetSwitcherPosition(value.Latitude);
            Longitude.SetSwitcherPosition(value.Longitude);
            foreach (var (edit, text) in Edits.Zip(value.Texts))
                edit.SetText(text);
            ForEachLine(static line => line.Validate());
            _isWriting = false;
            Report();
        }
    }

    private EditText[] Edits => IsModeDDD ? EditDDD : EditDMS;

    /// <param name="heightUnit">Shown units for each metre.</param>
    /// <param name="heightUnitTag">The unit's short name.</param>
    /// <param name="mode">The tab to show; the first if none is named.</param>
    public void SetState(Location location, double heightUnit, string heightUnitTag, string? mode)
    {
        _heightUnit = heightUnit;
        Init();
        var hint = Localization.Localize("COORDINATES_ALERT_PLACEHOLDER_ELEVATION", Alerts)
            .Replace("%{RT_HEIGHT_UNIT}", heightUnitTag, StringComparison.Ordinal);
        EditDDD[^1].PlaceHolder?.Text = hint;
        EditDMS[^1].PlaceHolder?.Text = hint;
        (_tempLatitude, _tempLongitude, _tempAltitude) =
            location.Kind == Location.Type.Default ? (0, 0, 0) : (location.Latitude, location.Longitude, location.Altitude * heightUnit);
        SetCoordinates(isNew: true);
        TabControl.SelectElement(string.IsNullOrEmpty(mode) ? DefaultLabel : mode, false);
        ChangeMode();
    }

    /// <summary>With what a field holds that is still being typed.</summary>
    public Location GetLocation()
    {
        Take(IsModeDDD);
        return new(_tempLatitude, _tempLongitude, _tempAltitude / _heightUnit);
    }

    public override void OnBegin(System.Numerics.Vector2 pos) => _lastField?.TurnKeyboard(false);

    public override void OnLayout()
    {
        var isSlim = Size(true).X <= MinWidth;
        if (isSlim != _isSlim)
        {
            _isSlim = isSlim;
            ForEachLine(line => line.LayoutFields(isSlim));
        }

        if (!_focusField)
            return;
        _focusField = false;
        var next = Array.IndexOf(Edits, _lastField) + 1;
        if (next > 0 && next < Edits.Length)
        {
            Edits[next].TurnKeyboard(true);
            Edits[next].SelectAll();
            return;
        }

        _lastField?.TurnKeyboard(false);

        // Whoever is told may close the panel, which is being laid out.
        Dispatcher.Add(() => Finished?.Invoke());
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        Latitude.Title = Text("LATITUDE");
        Longitude.Title = Text("LONGITUDE");
        Elevation.Title = Text("ELEVATION");
        Latitude.Init([Text("TAB_N"), Text("TAB_S")]);
        Longitude.Init([Text("TAB_W"), Text("TAB_E")]);
        TabControl.Init([Text("TAB_DDD"), Text("TAB_DMS")]);
        string[] hints = [Text("PLACEHOLDER_DEGREES"), Text("PLACEHOLDER_MINUTES"), Text("PLACEHOLDER_SECONDS")];
        for (var i = 0; i < EditDMS.Length - 1; i++)
            EditDMS[i].PlaceHolder?.Text = hints[i % hints.Length];
        for (var i = 0; i < EditDDD.Length - 1; i++)
            EditDDD[i].PlaceHolder?.Text = Text("PLACEHOLDER_DECIMAL_DEGREES");
        foreach (var field in (EditText[])[.. EditDDD, .. EditDMS])
        {
            field.OnFocusChanged = (who, isOn, _) => FollowFocus(who, isOn);
            field.OnReturn = who =>
            {
                (_lastField, _focusField) = (who, true);
                return false;
            };
        }

        TabControl.OnElementSelected = (_, _) =>
        {
            Commit(!IsModeDDD);
            ChangeMode();
            ModeChanged?.Invoke(TabControl.Selected);
        };
        ForEachLine(line =>
        {
            line.TextChanged = Report;
            line.SwitcherChanged = TurnOver;
        });

        static string Text(string key) => Localization.Localize("COORDINATES_ALERT_" + key, Alerts);
    }

    private void Report()
    {
        if (_isWriting)
            return;
        SharePair();
        TextChanged?.Invoke(IsUsable(IsModeDDD));
    }

    /// <summary>Both coordinates are often copied together. The field that took them keeps their text until it is left.</summary>
    private void SharePair()
    {
        var (latitude, longitude) = IsModeDDD ? (EditDDD[0], EditDDD[1]) : (EditDMS[0], EditDMS[3]);
        var isLongitude = longitude.GetFocus();
        if ((!isLongitude && !latitude.GetFocus()) || CoordinateText.ReadPair((isLongitude ? longitude : latitude).Text) is not { } pair)
            return;
        if (IsModeDDD)
        {
            (isLongitude ? latitude : longitude).SetText(Number(isLongitude ? pair.Latitude : pair.Longitude));
            return;
        }

        (_tempLatitude, _tempLongitude) = pair;
        SetCoordinates();
    }

    private bool IsUsable(bool isModeDDD) => IsValid(isModeDDD) && !Latitude.IsFieldsEmpty(isModeDDD) && !Longitude.IsFieldsEmpty(isModeDDD);
    private bool IsValid(bool isModeDDD) => Latitude.IsDataValid(isModeDDD) && Longitude.IsDataValid(isModeDDD) && Elevation.IsDataValid(isModeDDD);

    private void FollowFocus(EditText who, bool isOn)
    {
        if (isOn)
            _lastField = who;
        else if (IsRunning)
            Commit(IsModeDDD);
    }

    /// <summary>Takes what was typed and writes it into all fields. As long as one can't be read, all stay as they are.</summary>
    private void Commit(bool isModeDDD)
    {
        if (!Take(isModeDDD) || !IsUsable(isModeDDD))
            return;
        SetCoordinates();
        _lastField = null;
    }

    private bool Take(bool isModeDDD)
    {
        var edits = isModeDDD ? EditDDD : EditDMS;
        foreach (var line in (ReadOnlySpan<CoordinateLine>)[Latitude, Longitude, Elevation])
            line.Read(isModeDDD);
        if (!IsValid(isModeDDD))
            return false;
        var each = (edits.Length - 1) / 2;
        if (!Latitude.IsFieldsEmpty(isModeDDD))
            _tempLatitude = IsTyped(edits.AsSpan(0, each)) ? Latitude.GetValues(isModeDDD) : _shown.Latitude;
        if (!Longitude.IsFieldsEmpty(isModeDDD))
            _tempLongitude = IsTyped(edits.AsSpan(each, each)) ? Longitude.GetValues(isModeDDD) * (isModeDDD ? 1 : -1) : _shown.Longitude;
        _tempAltitude = IsTyped(edits.AsSpan(2 * each)) ? Elevation.GetValues(isModeDDD) : _shown.Altitude;
        return true;
    }

    private bool IsTyped(ReadOnlySpan<EditText> edits)
    {
        foreach (var edit in edits)
            if (_written.GetValueOrDefault(edit) != edit.Text)
                return true;
        return false;
    }

    /// <summary>The user has chosen the other half of the globe.</summary>
    private void TurnOver()
    {
        if (IsModeDDD)
            return;
        if (!Take(false))
            return;
        (_tempLatitude, _tempLongitude) = (Sided(_tempLatitude, Latitude.GetValues(false)), Sided(_tempLongitude, -Longitude.GetValues(false)));
        SetCoordinates();

        static double Sided(double value, double typed) => typed == 0 ? value : Math.CopySign(value, typed);
    }

    private void ChangeMode() => ForEachLine(line => line.ChangeMode(IsModeDDD));

    /// <param name="isNew">Otherwise a zero keeps the half of the globe that the user has chosen for what comes next.</param>
    private void SetCoordinates(bool isNew = false)
    {
        _isWriting = true;
        _shown = (_tempLatitude, _tempLongitude, _tempAltitude);
        double[] values = [_tempLatitude, _tempLongitude, _tempAltitude];
        for (var i = 0; i < values.Length; i++)
            Write(EditDDD[i], Number(Math.Round(values[i], Decimals)));
        for (var i = 0; i < 2; i++)
        {
            Location.DecToDeg(values[i], out var degrees, out var minutes, out var seconds, out var side);
            Write(EditDMS[3 * i], degrees.ToString(CultureInfo.InvariantCulture));
            Write(EditDMS[(3 * i) + 1], minutes.ToString(CultureInfo.InvariantCulture));
            Write(EditDMS[(3 * i) + 2], seconds.ToString(CultureInfo.InvariantCulture));

            // North and west stand first.
            if (values[i] == 0 && !isNew)
                continue;
            if (i == 0)
                Latitude.SetSwitcherPosition(side);
            else
                Longitude.SetSwitcherPosition(1 - side);
        }

        Write(EditDMS[^1], EditDDD[^1].Text);
        ForEachLine(line => line.Validate());
        _isWriting = false;
        Report();
    }

    /// <summary>As people type it in their language: no thousands, and the keyboard's minus.</summary>
    private static string Number(double value) => (value == 0 ? 0 : value).ToString(CultureInfo.InvariantCulture)
        .Replace(".", FormatUtils.Numbers.NumberFormat.NumberDecimalSeparator, StringComparison.Ordinal);

    private void Write(EditText edit, string text)
    {
        _written[edit] = text;
        edit.SetText(text);
    }

    private void ForEachLine(Action<CoordinateLine> action)
    {
        foreach (var line in (ReadOnlySpan<CoordinateLine?>)[Latitude, Longitude, Elevation])
            if (line != null)
                action(line);
    }
}

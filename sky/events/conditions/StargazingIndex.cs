namespace Ostrel.Sky.SkyCalculator;

/// <summary>One rated night, with the terms of which its figure is made. What nobody knows is null.</summary>
public sealed record StargazingIndex
{
    /// <summary>The local midnight before the night.</summary>
    public double LocalNightJd { get; init; }
    public Location? Location { get; init; }

    /// <summary>0 at new Moon to 1 at full Moon.</summary>
    public double MoonFormulaValue { get; init; }
    public double PlanetsFormulaValue { get; init; }
    public double? LightPollution { get; init; }

    /// <summary>Mean of the night's hours, 0 to 1.</summary>
    public double? Cloudiness { get; init; }
    public double CloudinessFormulaValue { get; init; }

    /// <summary>Mean of the day, kilometres.</summary>
    public double? Visibility { get; init; }
    public double VisibilityFormulaValue { get; init; }

    /// <summary>0 to 100.</summary>
    public int MagicValue { get; init; }

    /// <summary>Null without a place and a night.</summary>
    public static StargazingIndex? FromDictionary(IReadOnlyDictionary<string, object?>? map) =>
        JsonHelper.GetDouble(map, "localNightJD") is not { } night
            || LocationHelper.FromDictionary(map!.GetValueOrDefault("location") as IReadOnlyDictionary<string, object?>) is not { } place ? null : new()
            {
                LocalNightJd = night,
                Location = place,
                MoonFormulaValue = JsonHelper.GetDouble(map, "moonFormulaValue") ?? 0,
                PlanetsFormulaValue = JsonHelper.GetDouble(map, "planetsFormulaValue") ?? 0,
                LightPollution = JsonHelper.GetDouble(map, "lightPollution"),
                Cloudiness = JsonHelper.GetDouble(map, "cloudiness"),
                CloudinessFormulaValue = JsonHelper.GetDouble(map, "cloudinessFormulaValue") ?? 0,
                Visibility = JsonHelper.GetDouble(map, "visibility"),
                VisibilityFormulaValue = JsonHelper.GetDouble(map, "visibilityFormulaValue") ?? 0,
                MagicValue = (int)(JsonHelper.GetLong(map, "magicValue") ?? 0),
            };

    /// <summary>Null without a place and a night.</summary>
    public Dictionary<string, object?>? ToDictionary() => Location == null || !(LocalNightJd > 0) ? null : new()
    {
        ["localNightJD"] = LocalNightJd,
        ["location"] = LocationHelper.ToDictionary(Location),
        ["moonFormulaValue"] = MoonFormulaValue,
        ["planetsFormulaValue"] = PlanetsFormulaValue,
        ["lightPollution"] = LightPollution,
        ["cloudiness"] = Cloudiness,
        ["cloudinessFormulaValue"] = CloudinessFormulaValue,
        ["visibility"] = Visibility,
        ["visibilityFormulaValue"] = VisibilityFormulaValue,
        ["magicValue"] = (long)MagicValue,
    };

    /// <summary>The figure as a word.</summary>
    public string GetMagicLevel() => MagicValue switch { <= 40 => "Poor", <= 60 => "Fair", <= 80 => "Good", _ => "Great" };
}

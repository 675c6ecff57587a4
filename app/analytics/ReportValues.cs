using System.Globalization;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Reports never tell an exact number: each falls into one of a few groups, so that they can be counted.</summary>
internal static class ReportValues
{
    /// <summary>Whole steps of 1.</summary>
    public static string Whole(float value) => MathF.Floor(value).ToString(CultureInfo.InvariantCulture);

    /// <summary>Whole steps of 0.1. In single precision: there ten times 0.7 is 7.</summary>
    public static string Tenths(float value) => (MathF.Floor(value * 10) / 10).ToString(CultureInfo.InvariantCulture);

    public static string Truth(bool value) => value ? "True" : "False";
    public static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>A negative one has run over.</summary>
    public static string Count(int count) => count switch
    {
        < 0 or > 10 => ">10",
        <= 2 => Number(count),
        <= 5 => "3-5",
        _ => "6-10",
    };

    /// <summary>Of all favourites.</summary>
    public static string Group(int count) => count switch
    {
        < 1 => "0",
        <= 2 => "1-2",
        <= 5 => "3-5",
        <= 7 => "6-7",
        <= 10 => "8-10",
        _ => "more",
    };

    /// <param name="seconds">Null for something that happened before this run.</param>
    public static string Ago(double? seconds) => seconds switch
    {
        < 0 => "-",
        <= 1 => "1s",
        <= 5 => "5s",
        <= 10 => "10s",
        <= 30 => "30s",
        <= 60 => "1m",
        <= 300 => "5m",
        _ => "more",
    };

    /// <param name="jd">Null for something that never happened.</param>
    public static string Since(double? jd, double nowJd) => (nowJd - jd) switch
    {
        null or < 0 => "-",
        <= 30 / SecondsPerDay => "30s",
        <= 60 / SecondsPerDay => "1m",
        <= 300 / SecondsPerDay => "5m",
        <= 1800 / SecondsPerDay => "30m",
        <= 1 / 24.0 => "1h",
        _ => "more",
    };

    /// <param name="progress">From 0 to 1.</param>
    public static string Progress(float progress) => progress switch
    {
        < 0.05f => "0-5%",
        < 0.25f => "5-25%",
        < 0.5f => "25-50%",
        < 0.75f => "50-75%",
        _ => "75-100%",
    };

    /// <summary>A panel has the name of its template, and "(Clone)" behind it.</summary>
    public static string Panel(INavigationPanel? panel) => panel?.RootControl.SceneObject.Name is { } name ? name.Split('(')[0] : "Sky";
}

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Brings the weather forecast of places, and keeps it between runs.</summary>
public interface IForecastDataSource
{
    /// <summary>In which it answers.</summary>
    ForecastUnits Units { get; set; }

    /// <summary>Whether there is anybody to ask.</summary>
    bool HasServer { get; }

    /// <param name="dateTimeUtc">Null for the present.</param>
    ForecastData? LoadCachedForecast(DateTime? dateTimeUtc, double latitude, double longitude);

    /// <summary>Answers null when nothing came.</summary>
    void DownloadForecast(DateTime? dateTimeUtc, double latitude, double longitude, Action<ForecastData?>? completion);

    /// <summary>What is kept is less than an hour old.</summary>
    bool IsActualForecastDataInCache(DateTime? dateTimeUtc, double latitude, double longitude);
}

using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

public static partial class TodayDataHelper
{
    /// <summary>Writes the coming nights into files for programs that show tonight's sky without starting this one: widgets and watches.</summary>
    /// <remarks>Called on the main thread; nights are worked out on workers, five at a time, and only those without a file.</remarks>
    public static class WidgetAndWatch
    {
        private const string DirectoryName = "widgetandwatch_todaydata_v3";
        private const string TodayDataFilenamePrefix = "today_data_";
        private const string LocationKey = "WidgetAndWatch.Location";
        private const string FormatSettingsKey = "WidgetAndWatch.FormatSettings";
        private const string IsPartialDataKey = "WidgetAndWatch.IsPartialData";
        private const int UpdateDataPortion = 5;

        private static bool _isUpdating;
        private static (SkyParams Night, double Period, Action<bool>? Completion)? _nextUpdateParams;

        static WidgetAndWatch() => Engine.OnReset(static () => (_isUpdating, _nextUpdateParams) = (false, null));

        internal static string Folder => Path.Combine(Paths.TemporaryCachePath, DirectoryName);

        /// <summary>One export at a time; of those that ask meanwhile only the last one gets its turn.</summary>
        /// <param name="localNightParam">The local midnight before the first night.</param>
        /// <param name="jdPeriod">Days.</param>
        /// <param name="completion">False when there are no new files.</param>
        public static void UpdateDataAsync(SkyParams localNightParam, double jdPeriod, ISkyObjectsInfoProvider infoProvider, Action<bool>? completion)
        {
            if (_isUpdating)
            {
                _nextUpdateParams?.Completion?.Invoke(false);
                _nextUpdateParams = (localNightParam, jdPeriod, completion);
                return;
            }

            _isUpdating = true;
            Export(localNightParam, jdPeriod, success =>
            {
                _isUpdating = false;
                if (_nextUpdateParams is { } next)
                {
                    _nextUpdateParams = null;
                    UpdateDataAsync(next.Night, next.Period, infoProvider, next.Completion);
                }

                completion?.Invoke(success);
            });
        }

        internal static string FilePath(double jd) => Path.Combine(Folder,
            string.Create(CultureInfo.InvariantCulture, $"{TodayDataFilenamePrefix}{(long)((jd * SecondsPerDay) + 0.5)}.json"));

        /// <summary>The night of a file; 0 when its name tells none.</summary>
        internal static double NightOf(string path) => Path.GetFileNameWithoutExtension(path) is var name
            && name.StartsWith(TodayDataFilenamePrefix, StringComparison.Ordinal)
            && long.TryParse(name.AsSpan(TodayDataFilenamePrefix.Length), NumberStyles.Any, CultureInfo.InvariantCulture, out var seconds)
            ? seconds / SecondsPerDay : 0;

        private static void Export(SkyParams first, double period, Action<bool> completion)
        {
            if (period < 1 || !(first.Jd > 0) || CreateTodayData(first) is not { } data)
            {
                completion(false);
                return;
            }

            data.LoadServerData(() => Dispatcher.Add(() =>
            {
                DeleteOldFiles(data, first.Jd);
                var nights = new Queue<double>();
                for (var night = first.Jd; night < first.Jd + period - (0.5 / SecondsPerDay); night = TimeUtils.StartOfNextDay(night, first.TimeZone!))
                    nights.Enqueue(night);
                NextPortion(data, nights, completion);
            }));
        }

        /// <summary>Other texts or another place make all files wrong, complete data make partial ones poor.</summary>
        private static void DeleteOldFiles(TodayData data, double firstNight)
        {
            var settings = Json.Serialize(new Dictionary<string, object?>
            {
                ["activeLanguage"] = Localization.ActiveLanguage,
                ["Is12HourFormat"] = Device.Is12HourFormat,
                ["RegionCultureInfo"] = Localization.RegionCultureInfo.Name,
            });
            var (place, isPartial, container) = (data.Calculator.Location, data.NeedLoadDataProvider, WidgetHelper.ContainerName);
            var stored = LocationHelper.FromDictionary(
                Json.Deserialize(PreferencesEx.GetString(LocationKey, "", container)) as IReadOnlyDictionary<string, object?>);
            var clearAll = !LocationHelper.AreNear(stored, place) || PreferencesEx.GetString(FormatSettingsKey, "", container) != settings
                || (PreferencesEx.GetBool(IsPartialDataKey, false, container) && !isPartial);
            foreach (var file in Utils.GetDirectoryFilesSafe(Folder, TodayDataFilenamePrefix + "*.json"))
                if (clearAll || NightOf(file) < firstNight - (1 / SecondsPerDay))
                    Utils.DeleteFileSafe(file);
            PreferencesEx.SetString(LocationKey, Json.Serialize(LocationHelper.ToDictionary(place)), container);
            PreferencesEx.SetString(FormatSettingsKey, settings, container);
            PreferencesEx.SetBool(IsPartialDataKey, isPartial, container);
        }

        private static void NextPortion(TodayData data, Queue<double> nights, Action<bool> completion)
        {
            var portion = new List<double>();
            while (portion.Count < UpdateDataPortion && nights.TryDequeue(out var night))
                portion.Add(night);
            if (portion.Count == 0)
            {
                completion(true);
                return;
            }

            ThreadPool.QueueUserWorkItem(_ =>
            {
                List<Dictionary<string, object?>>? made = null;
                try
                {
                    made = Work(data, portion);
                }
                catch (Exception e)
                {
                    Log.Error($"The nights for other programs can't be worked out: {e}");
                }

                Dispatcher.Add(() =>
                {
                    if (made == null)
                    {
                        completion(false);
                        return;
                    }

                    // Texts belong to the main thread.
                    var files = made.ConvertAll(map =>
                        (Path: FilePath((double)map["localNightJD"]!), Text: Json.Serialize(NightTexts.Add(data, map))));
                    ThreadPool.QueueUserWorkItem(_ =>
                    {
                        var written = files.Count(static file => Utils.WriteAllTextSafe(file.Path, file.Text));
                        Dispatcher.Add(() =>
                        {
                            Log.Info($"TodayDataHelper.WidgetAndWatch.CalcAndSaveDataAsync: {written}/{portion.Count}");
                            if (written < files.Count)
                                completion(false);
                            else
                                NextPortion(data, nights, completion);
                        });
                    });
                });
            });
        }

        private static List<Dictionary<string, object?>> Work(TodayData data, List<double> portion)
        {
            var made = new List<Dictionary<string, object?>>();
            foreach (var night in portion)
            {
                if (File.Exists(FilePath(night)))
                    continue;
                data.LocalNightJd = night;
                data.RecalculateData();
                made.Add(data.ToDictionary());
            }

            return made;
        }
    }
}

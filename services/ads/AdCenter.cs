using System.Collections;
using System.Globalization;

namespace Ostrel.Service.Ads;

/// <summary>Decides by remote rules whether a moment for an ad is used: not too early, not each time, and never right after another one.</summary>
public sealed class AdCenter
{
    private const int Length = 10;

    private readonly Dictionary<string, AdBlock> _ads = [];
    private readonly int _pauseSeconds;
    private readonly float _mediumSessionLength;
    private int _pauses;

    /// <param name="sessionLength">The usual one, in seconds.</param>
    public AdCenter(float sessionLength)
    {
        Log.Info("Create AdCenter");
        _mediumSessionLength = sessionLength;
        LoadRules();
        RemoteConfig.Instance?.OnFetchComplete += LoadRules;
        _pauseSeconds = Math.Max(0, RemoteConfig.Instance?.GetValue<int>("ads_delay") ?? 0);
    }

    public event Action? OnRulesUpdated;

    /// <summary>As they came: a list of maps.</summary>
    public IReadOnlyList<object?>? Rules
    {
        get;
        set
        {
            field = value;
            if (value != null)
                OnRulesUpdated?.Invoke();
        }
    }

    public void LoadRules()
    {
        Log.Info("Getting rules");
        Rules = RemoteConfig.Instance?.GetValue<List<object?>>("ads_config_json");
        if (Rules == null)
        {
            Log.Info("AdCenter.LoadAds: No ad rules found");
            return;
        }

        _ads.Clear();
        foreach (var rule in Rules)
        {
            try
            {
                if (rule is not IReadOnlyDictionary<string, object?> values || values.GetValueOrDefault("adID") is not string { Length: > 0 } id)
                    throw new FormatException("a rule without an ad id");
                _ads.Add(id, new()
                {
                    AdId = id,
                    AdProbability = Math.Clamp(Number(values, "adProbability", 1), 0, 1),
                    AdDelayInSeconds = Number(values, "adDelayInSeconds", -1),
                    AdDelayInPercents = Number(values, "adDelayInPercents", -1),
                    SimpleIgnore = !values.ContainsKey("coef"),
                    Coef = Number(values, "coef", 1),
                });
            }
            catch (Exception e) when (e is FormatException or ArgumentException or InvalidCastException or OverflowException)
            {
                Log.Error($"AdCenter.LoadAds: {e.Message}");
            }
        }

        Log.Info($"AdCenter: Rules loaded. {_ads.Count} adBlocks found.");
    }

    /// <summary>The session is still too young. What has no valid rule is never shown.</summary>
    public bool ShouldDelayAd(string id)
    {
        if (!_ads.TryGetValue(id, out var ad))
            return true;
        return (ad.AdDelayInSeconds != -1 && Clock.Real < ad.AdDelayInSeconds)
            || (ad.AdDelayInPercents != -1 && Clock.Real < ad.AdDelayInPercents * _mediumSessionLength);
    }

    /// <summary>This opportunity passes unused. Asking counts as one.</summary>
    public bool ShouldIgnoreAd(string id)
    {
        if (!_ads.TryGetValue(id, out var ad))
            return true;
        if (ad.SimpleIgnore)
            return RandomSource.Value > ad.AdProbability;
        var chance = NextChance(ad);
        ad.Tries++;
        var isIgnored = RandomSource.Value < chance;
        if (isIgnored)
            ad.Blocks++;
        if (ad.Tries == Length)
            (ad.Tries, ad.Blocks) = (0, 0);
        return isIgnored;
    }

    /// <summary>The pause after an ad is running.</summary>
    public bool NeedTimeDelayBtwAds() => _pauses > 0;

    /// <summary>An ad has closed.</summary>
    /// <returns>Done when the next one may come.</returns>
    public Task StartCalcDelayBtwAds()
    {
        if (_pauseSeconds == 0)
            return Task.CompletedTask;
        var end = new TaskCompletionSource();
        _pauses++;
        Dispatcher.Add(Pause(end));
        return end.Task;
    }

    public void Destroy()
    {
        Log.Info("ads : Destroy adcenter");
        if (RemoteConfig.HasInstance)
            RemoteConfig.Instance?.OnFetchComplete -= LoadRules;
    }

    /// <summary>That the next opportunity is skipped. It rises to 1 where the ten would else hold too few skips.</summary>
    internal static float NextChance(AdBlock ad)
    {
        // In single precision, as the rules were weighed: a share of 0.85 leaves one skip in ten.
        var expected = (int)((Math.Clamp(1f - ad.AdProbability, 0f, 1f) * Length) + 0.5f);
        var remaining = expected - ad.Blocks;
        var chance = (float)remaining / (Length - ad.Tries);
        return Math.Clamp(chance < 1 ? chance * MathF.Pow(ad.Coef, remaining) : chance, 0, 1);
    }

    private static float Number(IReadOnlyDictionary<string, object?> values, string key, float otherwise) =>
        values.TryGetValue(key, out var value) ? Convert.ToSingle(value, CultureInfo.InvariantCulture) : otherwise;

    private IEnumerator Pause(TaskCompletionSource end)
    {
        yield return Wait.RealSeconds(_pauseSeconds);
        _pauses--;
        end.SetResult();
    }
}

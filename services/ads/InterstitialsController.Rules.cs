/*
 * Turns the rules of the AdCenter into one AdInfo per moment and builds the waterfalls anew when
 * these differ from the ones in use. ParseAdInfos runs when the AdCenter is created, when its
 * rules are updated, and from Closed if an update came while an ad was open. ReadUnit checks a
 * single place and announces its network to the matching initializer.
 */
namespace Ostrel.Service.Ads;

// Which places of which networks serve a moment stands in the same list as its rule.
public sealed partial class InterstitialsController
{
    /// <summary>Networks that the rules may name. Only the first two are served.</summary>
    public enum Types { GOOGLE, UNITY, FACEBOOK, HUAWEI, APPLOVIN }

    /// <summary>A place of a network. Its label and where it is shown make no other place of it.</summary>
    public sealed record AdUnit(Types Type, string ID, string Name, bool UsePanel)
    {
        public bool Equals(AdUnit? other) => other != null && (Type, ID) == (other.Type, other.ID);
        public override int GetHashCode() => HashCode.Combine(Type, ID);
    }

    /// <summary>The places that serve a moment, the best first.</summary>
    public sealed record AdInfo(string AdID, IReadOnlyList<AdUnit> AdUnits)
    {
        /// <summary>
        /// The order counts: places a, b and b, a make different infos. The equality a record gets
        /// by itself would compare the two lists by reference and find a change at each parse.
        /// </summary>
        public bool Equals(AdInfo? other) => other != null && AdID == other.AdID && AdUnits.SequenceEqual(other.AdUnits);
        /// <summary>
        /// Leaving the places out is allowed, since equal infos share their AdID and so their hash.
        /// </summary>
        public override int GetHashCode() => AdID.GetHashCode(StringComparison.Ordinal);
    }

    private void ParseAdInfos()
    {
        // The one that is open has to be heard when it closes.
        _areRulesWaiting = AdInProgress;
        if (AdInProgress || _adCenter?.Rules is not { } rules)
            return;
        var (infos, error) = (new Dictionary<string, AdInfo>(), "");
        foreach (var rule in rules)
        {
            var values = rule as IReadOnlyDictionary<string, object?>;
            // A missing adID or adUnits is only logged, while an empty adID or a repeated one is
            // also reported to Analytics below, the last such error winning. The remaining rules
            // are still read, and of two entries with one ID the first stays.
            if (values?.GetValueOrDefault("adID") is not { } named)
                Log.Error("No Ad ID set");
            else if (named is not string { Length: > 0 } id)
                error = "No Ad ID";
            else if (values.GetValueOrDefault("adUnits") is not IEnumerable<object?> units)
                Log.Error($"Ad {id} has no adUnits tag");
            else if (!infos.TryAdd(id, new(id, [.. units.OfType<IReadOnlyDictionary<string, object?>>().Select(unit => ReadUnit(id, unit)).OfType<AdUnit>()])))
                Log.Error(error = $"The ad {id} stands there twice");
        }

        if (error.Length > 0 || infos.Count == 0)
            Analytics.LogEvent("Ad", "Error", new Dictionary<string, string?> { ["Info"] = error.Length > 0 ? error : "No infos" });
        if (infos.Values.All(info => info.Equals(_adInfos.GetValueOrDefault(info.AdID))))
        {
            Log.Info("Ads: Interstital controller [Same AdInfos were found]");
            return;
        }

        _adInfos = infos;
        // Frees the ads from the old handlers. The ad objects themselves stay in _adUnitToAd,
        // where the new waterfalls find them.
        foreach (var waterfall in _interstitials.Values)
            waterfall.Destroy();
        _interstitials.Clear();
        foreach (var id in infos.Keys)
            Request(id);
    }

    private static AdUnit? ReadUnit(string id, IReadOnlyDictionary<string, object?> unit)
    {
        // Enum.TryParse also takes digits, so "1" would pass for UNITY without the check by
        // int.TryParse. Case doesn't matter: "google" is GOOGLE.
        if (unit.GetValueOrDefault("type") is not string name)
            Log.Error($"{id}: ad unit has no type");
        else if (!Enum.TryParse<Types>(name, ignoreCase: true, out var type) || int.TryParse(name, out _))
            Log.Error($"Unknown ad type: {name}");
        else if (unit.GetValueOrDefault("value") is not string { Length: > 0 } place)
            Log.Error($"{id}: ad unit has no id");
        else
            return Announce(new(type, place, unit.GetValueOrDefault("unitID") as string ?? "", unit.GetValueOrDefault("usePanel") is true));
        return null;
    }

    private static AdUnit Announce(AdUnit unit)
    {
        if (unit.Type == Types.GOOGLE)
            ServiceInitializer.Instance<GoogleNetworkInitializer>()?.SetAvailable();
        else if (unit.Type == Types.APPLOVIN)
            ServiceInitializer.Instance<AppLovinAdsInitializer>()?.SetAvailable();
        return unit;
    }
}

/*
 * Posts the questions and reports about ads through QueryPool and hands the parsed answers on by
 * AdUnitsUpdated. FillAdUnits sets IsBusy and Receive clears it; a call in between only sets
 * _asksAgain, which Receive turns into another question. A reported start of an ad leads to a new
 * question too, once the server has taken it, while a reported finish leads to nothing further.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service.Ads;

/// <summary>Asks the ad server what it has for the places in the program, and tells it what became of that.</summary>
/// <remarks>It asks one question at a time: what changes meanwhile leads to one more.</remarks>
public sealed class AdLoader : IDisposable
{
    private const string Units = "adUnits";

    private readonly IStatesProvider _states;
    private readonly IReadOnlyList<AdType> _supportedAdTypes;
    /// <summary>
    /// Read once, in the constructor. Language, time zone and installed apps are read again for
    /// each question.
    /// </summary>
    private readonly string[] _adUnitIds;
    private bool _asksAgain;

    public AdLoader(IStatesProvider statesProvider, IReadOnlyList<AdType> supportedAdTypes)
    {
        (_states, _supportedAdTypes, _adUnitIds) = (statesProvider, supportedAdTypes, statesProvider.AdUnitIds);
        _states.StatesUpdated += FillAdUnits;
    }

    /// <param name="adUnits">By their ids; null when the answer has none.</param>
    public delegate void AdUnitsUpdatedEventHandler(IReadOnlyDictionary<string, AdUnit>? adUnits);

    public event AdUnitsUpdatedEventHandler? AdUnitsUpdated;

    /// <summary>An answer is awaited.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Whoever has these programs of the maker's needn't hear of them.</summary>
    private string[] ExcludedTags => _states.InstalledApps;

    public void Dispose() => _states.StatesUpdated -= FillAdUnits;

    public void FillAdUnits()
    {
        if (IsBusy)
        {
            // Three changes during one wait still make one further question, since it reads the
            // states as they are when it is sent.
            _asksAgain = true;
            return;
        }

        (IsBusy, _asksAgain) = (true, false);
        var variables = new JsonObject
        {
            ["langCode"] = _states.Language,
            ["imageLangCode"] = _states.Language,
            ["tzOffset"] = _states.TimeZoneOffset.ToString(CultureInfo.InvariantCulture),
            ["adUnitIds"] = List(_adUnitIds),
        };
        if (ExcludedTags is { Length: > 0 } tags)
            variables["excludeTags"] = List(tags);
        // The names of the enum members go out as they are, and AdParser compares the answer's
        // type with the same names, so renaming a member changes both.
        if (_supportedAdTypes.Count > 0)
            variables["supportedAdTypes"] = List(_supportedAdTypes.Select(static type => type.ToString()));
        QueryPool.Post(new(Units, RequestType.Ads, QueryDetails.ChannelDetails, Receive), variables, _states);
    }

    public void StartAdImpression(IAd ad) =>
        Tell("adImpressionStart", QueryDetails.StartAdImpressionDetails, new() { ["adId"] = ad.Id }, nameof(StartAdImpression), FillAdUnits);

    public void FinishAdImpression(IAd ad, AdAction? action) => Tell("adImpressionFinish", QueryDetails.FinishAdImpressionDetails,
        new() { ["adId"] = ad.Id, ["actionId"] = action?.Id ?? "back" }, nameof(FinishAdImpression), null);

    /// <summary>
    /// Builds new nodes each time, because a JsonNode can have only one parent.
    /// </summary>
    private static JsonArray List(IEnumerable<string> texts) => [.. texts.Select(static text => (JsonNode?)text)];

    private void Receive(string? tag, QueryRequest.Status status, JsonNode? json)
    {
        // Cleared before the event, so that a handler may ask again at once. That call also clears
        // _asksAgain, and the check at the end then adds no second question.
        IsBusy = false;
        // A failure raises no event, so listeners keep the units they have. An answer that isn't a
        // list does raise it, with null.
        if (status == QueryRequest.Status.Complete)
            AdUnitsUpdated?.Invoke(AdParser.ParseAdUnits(json));
        else
            Log.Error($"AdLoader.{nameof(FillAdUnits)}: {status}");
        if (_asksAgain)
            FillAdUnits();
    }

    /// <summary>
    /// A failed report is logged and not repeated, and what should follow it is left out.
    /// </summary>
    private void Tell(string name, string text, JsonObject variables, string what, Action? then) =>
        QueryPool.Post(new(name, RequestType.Ads, text, (_, status, _) =>
        {
            if (status == QueryRequest.Status.Complete)
                then?.Invoke();
            else
                Log.Error($"AdLoader.{what}: {status}");
        }), variables, _states);
}

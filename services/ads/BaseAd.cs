/*
 * Reads the fields that ads share from one JSON node and keeps them read-only. A missing or
 * unusable field throws in the constructor, so an ad that exists has them all. A subclass
 * overrides Prepare and IsReady when it must fetch something before it can be shown.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.Service.Ads;

/// <summary>What all kinds of ads have in common.</summary>
public abstract class BaseAd : IAd
{
    /// <exception cref="FormatException">Something is missing; the message names it.</exception>
    protected BaseAd(JsonNode? node)
    {
        Id = AdParser.Text(node, "id", "Id");
        CampaignId = AdParser.Text(node, "campaignId", "CampaignId");
        AdId = AdParser.Text(node, "adId", "AdId");
        Title = AdParser.Text(node, "title", "Title");
        Text = AdParser.Text(node, "text", "Text");
        // Text with an offset or a Z comes out as local time: 12:00Z becomes 14:00 where the clock
        // is two hours ahead. Text without one keeps its numbers, and IsExpired then takes them as
        // local.
        ExpiresAt = DateTime.Parse(AdParser.Text(node, "expiresAt", "ExpiresAt"), CultureInfo.InvariantCulture);
        // An empty array passes; a missing value or one that is no array throws.
        var actions = node!["actions"] as JsonArray ?? throw new FormatException("Actions is null");
        TriggerCountDelay = Number("adUnitTriggerCountDelay", nameof(TriggerCountDelay));
        SessionStartDelay = Number("sessionStartSecDelay", nameof(SessionStartDelay));
        InitialSessionsCountDelay = Number("initialSessionsCountDelay", nameof(InitialSessionsCountDelay));
        Actions = [.. actions.Select(AdAction.Parse)];

        // Takes JSON numbers only: a quoted "5" throws just as a missing key does.
        int Number(string key, string name) => node[key]?.GetValueKind() == JsonValueKind.Number && JsonHelper.ParseInt(node[key]) is { } number
            ? number : throw new FormatException(name + " is null");
    }

    public string Id { get; }
    public string CampaignId { get; }
    public string AdId { get; }
    public string Title { get; }
    public string Text { get; }
    public IReadOnlyList<AdAction> Actions { get; }

    /// <summary>Local time.</summary>
    public DateTime ExpiresAt { get; }
    public int TriggerCountDelay { get; }
    public int SessionStartDelay { get; }
    public int InitialSessionsCountDelay { get; }
    public virtual bool IsExpired => WallClock.Utc > ExpiresAt.ToUniversalTime();
    public virtual bool IsReady => true;

    public virtual void Prepare(IInterfaceProvider? interfaceProvider) { }

    public override string ToString()
    {
        var actions = string.Concat(Actions.Select(static action => $"\n{action}"));
        return string.Create(CultureInfo.InvariantCulture, $"Id: {Id}\nTitle: {Title}\nText: {Text}\nExpiresAt: {ExpiresAt}\nActions: {actions}\n");
    }
}

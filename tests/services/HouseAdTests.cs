/*
 * Gives AdParser one whole text ad with a single value changed, and checks that a fault costs that
 * ad alone. A row names the key, its new value as JSON text and a piece of the error to expect; a
 * null error marks the row whose ad must still be read. LogLines catches the errors, and WallClock
 * is set by hand to find the moment of expiry.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Ads;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the ad server says of the maker's own ads.</summary>
public sealed class HouseAdTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>Each row changes a whole ad in one place.</summary>
    [Theory]
    [InlineData("title", "\"Again\"", null)]
    [InlineData("id", "\"\"", "Id is null")]
    [InlineData("campaignId", null, "CampaignId is null")]
    [InlineData("text", "5", "Text is null")]
    [InlineData("expiresAt", null, "ExpiresAt is null")]
    [InlineData("expiresAt", "\"soon\"", "soon")]
    [InlineData("actions", "{}", "Actions is null")]
    [InlineData("adUnitTriggerCountDelay", "\"2\"", "TriggerCountDelay is null")]
    [InlineData("actions", """[{"id": "a", "title": "Look"}, {"id": "b"}]""", "Title is null")]
    [InlineData("__typename", "\"SoundAd\"", "Unsupported type of ad")]
    [InlineData("__typename", "\"ImageAd\"", "Node in null")]
    [InlineData("__typename", "\"VideoAd\"", "VideoURL is null")]
    public void A_bad_ad_costs_only_itself(string key, string? value, string? message)
    {
        var ad = JsonNode.Parse("""
            {"__typename": "TextAd", "id": "1", "campaignId": "c", "adId": "a", "title": "Look up", "text": "The Moon is full.",
             "expiresAt": "2026-12-24T10:00:00+03:00", "actions": [], "adUnitTriggerCountDelay": 2, "sessionStartSecDelay": 60, "initialSessionsCountDelay": 3}
            """)!;
        // A null value leaves the key in place with a JSON null; it does not remove the key.
        ad[key] = value == null ? null : JsonNode.Parse(value);
        using var log = new LogLines();
        // A null ad and a missing ad stand beside the changed one. The id "menu" comes twice, and
        // the entry that has an ad must win over the one without.
        var units = AdParser.ParseAdUnits(new JsonArray(
            new JsonObject { ["id"] = "news", ["ad"] = null }, new JsonObject { ["id"] = "menu" }, new JsonObject { ["id"] = "menu", ["ad"] = ad }))!;
        Assert.Null(units["news"].Ad);
        if (message != null)
        {
            Assert.Null(units["menu"].Ad);
            // Exactly one error may be logged, so the null and the missing ad have to pass in
            // silence.
            Assert.Contains(message, Assert.Single(log.Errors), StringComparison.Ordinal);
            return;
        }

        var read = Assert.IsType<TextAd>(units["menu"].Ad);
        // 10:00 at +03:00 is 07:00 in UTC.
        Assert.Equal((new DateTime(2026, 12, 24, 7, 0, 0), 2, 60, 3),
            (read.ExpiresAt.ToUniversalTime(), read.TriggerCountDelay, read.SessionStartDelay, read.InitialSessionsCountDelay));
        // The ad still holds in the very second of its expiry and is over one second later.
        WallClock.Utc = new(2026, 12, 24, 7, 0, 0);
        Assert.False(read.IsExpired);
        WallClock.Utc = new(2026, 12, 24, 7, 0, 1);
        Assert.True(read.IsExpired);
    }
}

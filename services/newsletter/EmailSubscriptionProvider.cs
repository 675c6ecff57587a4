using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Service;

/// <summary>Subscribes an address to the maker's newsletter.</summary>
public sealed partial class EmailSubscriptionProvider(IServiceStates states)
{
    private const string Name = "subscribeToNewsletter";

    // The server knows it sign by sign.
    private const string SubscribeToNewsletterDetails =
        "\n\t\t\tmutation subscribeToNewsletter($input: SubscribeToNewsletterInput!)\n\t\t\t{\n\t\t\t\tsubscribeToNewsletter(input: $input)"
        + "\n\t\t\t\t{\n\t\t\t\t\tsuccess,\n\t\t\t\t\tmessage\n\t\t\t\t}\n\t\t\t}";

    public enum Status { Confirmed = 0, Error = 1 }

    /// <param name="message">The server's words; null when it didn't answer.</param>
    public delegate void ResponseReceivedEventHandler(Status status, string? message);

    public event ResponseReceivedEventHandler? ResponseReceived;

    /// <summary>An answer is awaited.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Whether the text has the form of an address.</summary>
    public static bool IsEmailCorrect(string? email) => !string.IsNullOrWhiteSpace(email) && EmailValidationPattern().IsMatch(email.Trim());

    /// <summary>Does nothing without an address, and while an answer is awaited.</summary>
    public void Subscribe(string email, string firstName, string lastName)
    {
        if (IsBusy || string.IsNullOrEmpty(email))
            return;
        IsBusy = true;
        var input = new JsonObject
        {
            ["email"] = email,
            ["firstName"] = firstName,
            ["lastName"] = lastName,
            ["langCode"] = states.Language,
            ["tzOffset"] = states.TimeZoneOffset.ToString(CultureInfo.InvariantCulture),
        };
        QueryPool.Post(new(Name, SubscribeToNewsletterDetails, Receive), new JsonObject { ["input"] = input }, states);
    }

    // Runs of plain signs joined by full stops, or anything in quotes; then an address in brackets, or labels and a name of two letters at least.
    [GeneratedRegex(
        """^([^<>()\[\]\\.,;:\s@"]+(\.[^<>()\[\]\\.,;:\s@"]+)*|".+")@(\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\]|([a-z0-9-]+\.)+[a-z]{2,})\z""",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex EmailValidationPattern();

    private void Receive(string? tag, QueryRequest.Status status, JsonNode? json)
    {
        try
        {
            if (status != QueryRequest.Status.Complete || json is not JsonObject answer)
                ResponseReceived?.Invoke(Status.Error, null);
            else
                ResponseReceived?.Invoke(answer["success"]?.GetValueKind() == JsonValueKind.True ? Status.Confirmed : Status.Error,
                    JsonHelper.ParseString(answer["message"]) ?? "");
        }
        finally
        {
            IsBusy = false;
        }
    }
}

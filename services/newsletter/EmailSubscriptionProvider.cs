using Ostrel.Service.Core;

namespace Ostrel.Service;

/// <summary>Subscribes an address to the maker's newsletter.</summary>
public sealed class EmailSubscriptionProvider(IServiceStates states)
{
    public enum Status { Confirmed = 0, Error = 1 }

    public delegate void ResponseReceivedEventHandler(Status status, string? message);

    public event ResponseReceivedEventHandler? ResponseReceived;

    /// <summary>An answer is awaited.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Whether the text has the form of an address.</summary>
    public static bool IsEmailCorrect(string? email) => false;

    public void Subscribe(string email, string firstName, string lastName) => ResponseReceived?.Invoke(Status.Error, states.Language);
}

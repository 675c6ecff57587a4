/*
 * Carries the reason of a failed load, empty unless given.
 */
namespace Ostrel.Service.Ads;

public sealed class InterstitialAdFailedToLoadEventArgs(string message = "") : EventArgs
{
    public string Message { get; } = message;
}

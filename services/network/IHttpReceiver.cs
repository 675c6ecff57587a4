namespace Ostrel.Network;

/// <summary>Takes the body of an answer as it comes. Whoever answers false ends the exchange.</summary>
internal interface IHttpReceiver
{
    /// <summary>Code and headers are there. Called once, before any <see cref="Take"/>.</summary>
    bool Begin(HttpReply head);

    /// <summary>The next bytes, unpacked.</summary>
    bool Take(ReadOnlySpan<byte> bytes);
}

namespace Ostrel.Network;

/// <summary>The one road to any server.</summary>
public static class Http
{
    /// <summary>The answer comes on the main thread in a later frame, exactly once. Any thread.</summary>
    public static void Send(HttpCall call, Action<HttpReply> complete) =>
        Dispatcher.Add(() => complete(new(0, "There is no server", new Dictionary<string, string>(), [])));
}

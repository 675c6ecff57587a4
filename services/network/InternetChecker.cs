using System.Net;
using System.Net.NetworkInformation;

namespace Ostrel.Network;

/// <summary>Notices when the network is there: once a minute, and at once after a pause.</summary>
/// <remarks>
/// With "pingAddress" in the edition somebody out there has to answer; without one a connected machine counts. Only the main thread hears of it.
/// </remarks>
public sealed class InternetChecker : Singleton<InternetChecker>, IThreadPoolWorkItem
{
    private const float TimeLimit = 60;
    private const float WaitingTime = 2;
    private const float SecondsWithoutNetwork = 1;

    private enum State { Waiting, Checking, Unreachable, Silent, Available }

    static InternetChecker() => Engine.OnReset(() => IsConnected = AsksSystem);

    private volatile State _state = State.Waiting;
    private float _lastTimeCheck = TimeLimit;

    /// <summary>Called each time the network is found, so every minute while it is there.</summary>
    public event Action? InternetAvailableAction;

    /// <summary>Connected to some network, whoever may answer there.</summary>
    public static bool InternetAvailable => IsConnected();

    /// <summary>Asks the system; tests set their own.</summary>
    internal static Func<bool> IsConnected { get; set; } = AsksSystem;

    public void ForceCheck() => _lastTimeCheck = TimeLimit;

    void IThreadPoolWorkItem.Execute()
    {
        if (!InternetAvailable)
            _state = State.Unreachable;
        else
            _state = Answers() ? State.Available : State.Silent;
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            ForceCheck();
    }

    protected override void OnUpdate()
    {
        _lastTimeCheck += Clock.Delta;
        if (_state == State.Waiting)
        {
            if (_lastTimeCheck <= TimeLimit)
                return;
            _state = State.Checking;
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        }
        else if (_state != State.Checking)
        {
            var found = _state;
            _state = State.Waiting;
            _lastTimeCheck = found == State.Unreachable ? TimeLimit - SecondsWithoutNetwork : 0;
            if (found == State.Available)
                InternetAvailableAction?.Invoke();
        }
    }

    private static bool AsksSystem() => Reachability.NetworkReachability != NetworkReachability.NotReachable;

    private static bool Answers()
    {
        if (!IPAddress.TryParse(Edition.Text("pingAddress"), out var address))
            return true;
        try
        {
            using var ping = new Ping();
            return ping.Send(address, (int)(WaitingTime * 1000)).Status == IPStatus.Success;
        }
        catch (Exception e) when (e is PingException or PlatformNotSupportedException)
        {
            return false;
        }
    }
}

using System.Net.NetworkInformation;

namespace Ostrel.Network;

/// <summary>Whether the machine is connected to anything; not whether a server answers. Any thread.</summary>
public static class Reachability
{
    // The system reads many files to tell it.
    private const long SecondsKept = 1;

    private static NetworkReachability _last;
    private static long _nextTicks;

    /// <summary>As it was within the last second.</summary>
    public static NetworkReachability NetworkReachability
    {
        get
        {
            if (Environment.TickCount64 >= Interlocked.Read(ref _nextTicks))
            {
                _last = IsConnected() ? NetworkReachability.ReachableViaLocalAreaNetwork : NetworkReachability.NotReachable;
                Interlocked.Exchange(ref _nextTicks, Environment.TickCount64 + SecondsKept * 1000);
            }
            return _last;
        }
    }

    /// <summary>Where the system hides its interfaces nobody knows. Then the servers tell, by answering or not.</summary>
    private static bool IsConnected()
    {
        try
        {
            return NetworkInterface.GetIsNetworkAvailable();
        }
        catch (NetworkInformationException)
        {
            return true;
        }
    }
}

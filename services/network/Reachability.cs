using System.Net.NetworkInformation;

namespace Ostrel.Network;

/// <summary>Whether the machine is connected to anything; not whether a server answers.</summary>
public static class Reachability
{
    public static NetworkReachability NetworkReachability =>
        NetworkInterface.GetIsNetworkAvailable() ? NetworkReachability.ReachableViaLocalAreaNetwork : NetworkReachability.NotReachable;
}

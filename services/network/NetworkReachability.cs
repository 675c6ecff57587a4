namespace Ostrel.Network;

/// <summary>The way on which the machine reaches others.</summary>
public enum NetworkReachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork }

namespace Ostrel.Service.Core;

/// <summary>What the ad server is asked with, besides the places in the program for which it may have something.</summary>
public interface IStatesProvider : IServiceStates
{
    string[] AdUnitIds { get; }
}

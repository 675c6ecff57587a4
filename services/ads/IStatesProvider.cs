namespace Ostrel.Service.Core;

/// <summary>For which places in the program the ad server is asked.</summary>
public interface IStatesProvider
{
    string[] AdUnitIds { get; }
}

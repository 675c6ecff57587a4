namespace Ostrel.Service.Ads;

/// <summary>A place in the program, with what the server has for it.</summary>
public sealed record AdUnit(string Id, IAd? Ad)
{
    public override string ToString() => $"Id: {Id}\nAd: {Ad?.ToString() ?? "null"}";
}

namespace Ostrel.Service.Ads;

/// <summary>Kinds of the maker's own ads. The server knows them by these names.</summary>
public enum AdType { TextAd = 0, ImageAd = 1, VideoAd = 2 }

/*
 * Tells whoever asked that no picture of one kind was found for an object.
 */
namespace Ostrel.Sky.Media;

public delegate void NoSkyObjectMediaFoundHandler(SkyObjectMediaType mediaType);

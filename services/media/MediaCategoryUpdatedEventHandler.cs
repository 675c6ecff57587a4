/*
 * Hands listeners the category with the films gathered so far.
 */
namespace Ostrel.Service.Media;

public delegate void MediaCategoryUpdatedEventHandler(MediaCategory mediaCategory);

using Ostrel.Content;

// Without a name everything that is out of date is made; steps that are named are made in any case.
return args is [DeepStarPacker.Name, var folder] ? DeepStarPacker.Run(folder) : Workshop.Run(args);

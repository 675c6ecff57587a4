using Ostrel.Content;

// Without a name everything that is out of date is made; steps that are named are made in any case.
return Workshop.Run(args);

QZImpLayout=10-up
